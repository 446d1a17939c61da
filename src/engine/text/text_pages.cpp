#include <algorithm>

#include "engine/graphics/texture.h"
#include "engine/text/text_internals.h"

namespace engine {

// Only the rows that changed are handed over, in steps that keep the copy small.
Handle<Texture> TextEngine::Page(int page) {
  constexpr int kRowsAtOnce = 128;
  LetterSheets::Sheet& sheet = internals_->sheets.At(page);
  if (!sheet.texture || !sheet.texture->StillValid()) {
    TextureSettings settings;
    settings.name = "letters";
    sheet.texture = Texture::FromPicture(sheet.picture, settings);
  } else {
    const std::size_t rowBytes = std::size_t{LetterSheets::kSide} * 4;
    Picture part;
    part.width = LetterSheets::kSide;
    for (int top = sheet.changedTop; top < sheet.changedBottom; top += part.height) {
      part.height = std::min(kRowsAtOnce, sheet.changedBottom - top);
      const int bottom = LetterSheets::kSide - top - part.height;
      const auto from = sheet.picture.rgba.begin() + static_cast<std::ptrdiff_t>(bottom * rowBytes);
      part.rgba.assign(from, from + static_cast<std::ptrdiff_t>(part.height * rowBytes));
      sheet.texture->Update(0, bottom, part);
    }
  }
  sheet.changedTop = sheet.changedBottom = 0;
  return sheet.texture.get();
}

}  // namespace engine
