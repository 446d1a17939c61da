#include <algorithm>

#include "engine/graphics/texture.h"
#include "engine/text/text_internals.h"

namespace engine {

// Only the rows that changed are handed over, in steps that keep the copy small.
Handle<Texture> TextEngine::Page(int page) {
  constexpr int RowsAtOnce = 128;
  LetterSheets::Sheet& sheet = internals_->Sheets.At(page);
  if (!sheet.Texture || !sheet.Texture->StillValid()) {
    TextureSettings settings;
    settings.Name = "letters";
    sheet.Texture = Texture::FromPicture(sheet.Picture, settings);
  } else {
    const std::size_t rowBytes = std::size_t{LetterSheets::Side} * 4;
    Picture part;
    part.width = LetterSheets::Side;
    for (int top = sheet.ChangedTop; top < sheet.ChangedBottom; top += part.height) {
      part.height = std::min(RowsAtOnce, sheet.ChangedBottom - top);
      const int bottom = LetterSheets::Side - top - part.height;
      const auto from = sheet.Picture.Rgba.begin() + static_cast<std::ptrdiff_t>(bottom * rowBytes);
      part.Rgba.assign(from, from + static_cast<std::ptrdiff_t>(part.height * rowBytes));
      sheet.Texture->Update(0, bottom, part);
    }
  }
  sheet.ChangedTop = sheet.ChangedBottom = 0;
  return sheet.Texture.get();
}

}  // namespace engine
