/*
 * Gives a letter sheet to the graphics device as a texture, made anew when there is none or it is
 * no longer valid.
 */
#include "engine/graphics/texture.h"
#include "engine/graphics/texture_upload.h"
#include "engine/text/text_internals.h"

namespace engine {

// Only the rows that changed are handed over.
Handle<Texture> TextEngine::Page(int page) {
  LetterSheets::Sheet& sheet = internals_->Sheets.At(page);
  // Rows are passed on counted from the other end: 100 to 120 from the top become 20 rows from
  // 904.
  if (!sheet.Texture || !sheet.Texture->StillValid())
    sheet.Texture = Texture::FromDevicePicture(sheet.Picture, {.Name = "letters"});
  else if (sheet.ChangedBottom > sheet.ChangedTop)
    UpdateRows(*sheet.Texture, sheet.Picture, LetterSheets::Side - sheet.ChangedBottom,
               sheet.ChangedBottom - sheet.ChangedTop);
  sheet.ChangedTop = sheet.ChangedBottom = 0;
  return sheet.Texture.get();
}

}  // namespace engine
