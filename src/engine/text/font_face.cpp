/*
 * Opens a font twice, with FreeType for drawing and with HarfBuzz for shaping, glyph lookup and
 * measures. The constructor reads both from the same file or bytes, so that a glyph number from
 * one is valid in the other. Draw then turns such a number into a picture, from outlines or from
 * colour bitmaps of one fixed size. A font that can't be opened throws, while a glyph that can't
 * be drawn gives a picture without pixels.
 */
#include "engine/text/font_face.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <hb.h>
#include <stdexcept>

namespace engine {

// FreeType itself, which must outlive every face.
struct FontFace::Library {
  Library() {
    if (FT_Init_FreeType(&Handle) != 0) throw std::runtime_error("FreeType does not start");
  }
  ~Library() { FT_Done_FreeType(Handle); }
  Library(const Library&) = delete;
  Library& operator=(const Library&) = delete;

  // The weak pointer doesn't keep the library alive: it ends with the last face, and the next face
  // starts a new one.
  static std::shared_ptr<Library> Shared() {
    static std::weak_ptr<Library> shared;
    auto library = shared.lock();
    if (!library) shared = library = std::make_shared<Library>();
    return library;
  }

  FT_Library Handle = nullptr;
};

std::unique_ptr<FontFace> FontFace::FromFile(const std::filesystem::path& path) {
  return std::unique_ptr<FontFace>(new FontFace({}, path));
}

// The empty path tells the constructor to read the bytes.
std::unique_ptr<FontFace> FontFace::FromBytes(std::vector<std::byte> bytes) {
  return std::unique_ptr<FontFace>(new FontFace(std::move(bytes), {}));
}

// Neither FreeType nor HarfBuzz copies the bytes, so bytes_ must stay unchanged for as long as the
// face lives.
FontFace::FontFace(std::vector<std::byte> bytes, const std::filesystem::path& path)
    : library_(Library::Shared()), bytes_(std::move(bytes)) {
  static std::uint32_t lastId = 0;
  id_ = ++lastId;
  const FT_Error error =
      path.empty()
          ? FT_New_Memory_Face(library_->Handle, reinterpret_cast<const FT_Byte*>(bytes_.data()),
                               static_cast<FT_Long>(bytes_.size()), 0, &face_)
          : FT_New_Face(library_->Handle, path.c_str(), 0, &face_);
  if (error != 0)
    throw std::runtime_error(path.empty() ? "The bytes are no font"
                                          : fmt::format("No font in {}", path.string()));
  // Only a font without outlines counts as colored; one that has both is drawn from its outlines.
  colored_ = !FT_IS_SCALABLE(face_) && FT_HAS_COLOR(face_) && face_->num_fixed_sizes > 0;
  if (!FT_IS_SCALABLE(face_) && !colored_) {
    // The destructor doesn't run when a constructor throws, so the face is closed by hand. The
    // library is a finished member and lets go by itself.
    FT_Done_Face(face_);
    throw std::runtime_error("The font has no outlines");
  }
  // Picks the first of the fixed sizes; DrawColored scales from it.
  if (colored_) FT_Select_Size(face_, 0);

  hb_blob_t* blob = path.empty() ? hb_blob_create(reinterpret_cast<const char*>(bytes_.data()),
                                                  static_cast<unsigned>(bytes_.size()),
                                                  HB_MEMORY_MODE_READONLY, nullptr, nullptr)
                                 : hb_blob_create_from_file(path.c_str());
  hb_face_t* face = hb_face_create(blob, 0);
  shaping_ = hb_font_create(face);
  hb_font_extents_t extents{};
  hb_font_get_h_extents(shaping_, &extents);
  unitsPerEm_ = static_cast<float>(hb_face_get_upem(face));
  // A new HarfBuzz font measures in font units: an ascender of 1600 at 2000 units gives 0.8. The
  // descender is negative below the baseline, so its sign is turned.
  ascent_ = static_cast<float>(extents.ascender) / unitsPerEm_;
  descent_ = static_cast<float>(-extents.descender) / unitsPerEm_;
  // The font holds its own reference to the face, and the face one to the blob, so both can be let
  // go here.
  hb_face_destroy(face);
  hb_blob_destroy(blob);
}

// Members go after this body, so the library is still there when the face closes.
FontFace::~FontFace() {
  hb_font_destroy(shaping_);
  FT_Done_Face(face_);
}

// Asks the character map for a glyph of this one letter; glyphs that arise only from shaping don't
// count.
bool FontFace::Has(char32_t letter) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(shaping_, letter, &glyph) != 0;
}

// Bold has no effect on colored fonts.
LetterPicture FontFace::Draw(std::uint32_t glyph, int size, bool bold) const {
  return colored_ ? DrawColored(glyph, size) : DrawOutline(glyph, size, bold);
}

LetterPicture FontFace::DrawOutline(std::uint32_t glyph, int size, bool bold) const {
  LetterPicture picture;
  // FreeType's own hinter gives even strokes in all fonts; those of the fonts' makers vary.
  if (FT_Set_Pixel_Sizes(face_, 0, static_cast<FT_UInt>(size)) != 0 ||
      FT_Load_Glyph(face_, glyph,
                    FT_LOAD_TARGET_NORMAL | FT_LOAD_FORCE_AUTOHINT | FT_LOAD_NO_BITMAP) != 0)
    return picture;
  const FT_GlyphSlot slot = face_->glyph;
  // FreeType counts in 64ths of a pixel: 640 is an advance of 10.
  picture.Advance = static_cast<int>(std::lround(slot->advance.x / 64.0));
  // A space ends here, with an advance but no pixels.
  if (slot->format != FT_GLYPH_FORMAT_OUTLINE || slot->outline.n_points == 0) return picture;
  if (bold) {
    // By whole pixels, and only sideways while letters are small, which keeps them sharp; the
    // smallest would run full.
    const int wider = size < 11 ? 32 : std::max(1, size / 24) * 64;
    // Size 10 gets 32, half a pixel; size 16 gets 64, one pixel; size 48 gets two sideways and one
    // upwards, as 48 / 40 * 64 is 64 in whole numbers.
    FT_Outline_EmboldenXY(&slot->outline, wider, size / 40 * 64);
    // Marks without an advance keep none, or they would push the next letter away. The half pixel
    // of small sizes adds 0.
    if (picture.Advance > 0) picture.Advance += wider / 64;
  }
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return picture;

  const FT_Bitmap& bitmap = slot->bitmap;
  picture.width = static_cast<int>(bitmap.width);
  picture.height = static_cast<int>(bitmap.rows);
  picture.Left = slot->bitmap_left;
  picture.Top = slot->bitmap_top;
  // White everywhere; only the alpha is filled in from the bitmap, whose rows lie pitch bytes
  // apart.
  picture.Rgba.assign(static_cast<std::size_t>(picture.width) * picture.height * 4, 255);
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      picture.Rgba[(static_cast<std::size_t>(y) * picture.width + x) * 4 + 3] =
          bitmap.buffer[y * bitmap.pitch + x];
  return picture;
}

// Scales the fixed bitmap by averaging areas. At size 32 a font with 128 pixels per em has scale
// 0.25, so a bitmap 136 wide becomes 34.
LetterPicture FontFace::DrawColored(std::uint32_t glyph, int size) const {
  LetterPicture picture;
  if (FT_Load_Glyph(face_, glyph, FT_LOAD_COLOR) != 0) return picture;
  const FT_GlyphSlot slot = face_->glyph;
  const FT_Bitmap& bitmap = slot->bitmap;
  if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || bitmap.width == 0) return picture;

  const float scale = static_cast<float>(size) / face_->size->metrics.y_ppem;
  picture.Advance = static_cast<int>(std::lround(slot->advance.x / 64.0f * scale));
  picture.width = std::max(1, static_cast<int>(std::lround(bitmap.width * scale)));
  picture.height = std::max(1, static_cast<int>(std::lround(bitmap.rows * scale)));
  picture.Left = static_cast<int>(std::lround(slot->bitmap_left * scale));
  picture.Top = static_cast<int>(std::lround(slot->bitmap_top * scale));
  picture.Rgba.resize(static_cast<std::size_t>(picture.width) * picture.height * 4);
  // Every source pixel counts by the area that falls into the new one.
  const float stepX = static_cast<float>(bitmap.width) / picture.width;
  const float stepY = static_cast<float>(bitmap.rows) / picture.height;
  for (int y = 0; y < picture.height; ++y) {
    for (int x = 0; x < picture.width; ++x) {
      // With stepX 2.5, pixel 1 covers 2.5 to 5: source pixel 2 counts half, 3 and 4 fully. The
      // small minimum keeps the area from vanishing.
      const float left = x * stepX, right = std::max((x + 1) * stepX, left + 1e-3f);
      const float top = y * stepY, bottom = std::max((y + 1) * stepY, top + 1e-3f);
      float sum[4] = {};
      for (int sy = static_cast<int>(top); sy < bottom && sy < static_cast<int>(bitmap.rows); ++sy)
        for (int sx = static_cast<int>(left); sx < right && sx < static_cast<int>(bitmap.width);
             ++sx) {
          const float share = (std::min(right, sx + 1.0f) - std::max(left, sx + 0.0f)) *
                              (std::min(bottom, sy + 1.0f) - std::max(top, sy + 0.0f));
          const std::uint8_t* source = bitmap.buffer + sy * bitmap.pitch + sx * 4;
          for (int i = 0; i < 4; ++i) sum[i] += share * source[i];
        }
      std::uint8_t* target =
          picture.Rgba.data() + (static_cast<std::size_t>(y) * picture.width + x) * 4;
      const float alpha = sum[3] / (stepX * stepY);
      // Dividing by the summed alpha undoes the multiplication and keeps clear pixels from
      // darkening the edge. One opaque red and one clear pixel give full red with alpha 128. Where
      // all is clear, the colour is white.
      for (int i = 0; i < 3; ++i)  // blue first, alpha multiplied in
        target[i] =
            sum[3] > 0
                ? static_cast<std::uint8_t>(std::min(255.0f, sum[2 - i] / sum[3] * 255 + 0.5f))
                : 255;
      target[3] = static_cast<std::uint8_t>(std::min(255.0f, alpha + 0.5f));
    }
  }
  return picture;
}

}  // namespace engine
