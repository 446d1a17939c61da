#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

namespace engine {

// The picture of one letter, rows from the top. Four bytes a pixel, red first, alpha not multiplied
// in.
struct LetterPicture {
  int width = 0, height = 0;
  int Left = 0;     // from the pen to the left edge
  int Top = 0;      // from the baseline up to the upper edge
  int Advance = 0;  // of the pen, fitted to the picture
  std::vector<std::uint8_t> Rgba;
};

// One file of letters, open for as long as this lives: HarfBuzz shapes with it, FreeType draws.
class FontFace {
 public:
  // Both throw when there is no usable font.
  static std::unique_ptr<FontFace> FromFile(const std::filesystem::path& path);
  static std::unique_ptr<FontFace> FromBytes(std::vector<std::byte> bytes);
  ~FontFace();

  std::uint32_t Id() const { return id_; }  // never reused
  bool Has(char32_t letter) const;
  bool Colored() const { return colored_; }  // pictures of one size, which bring their colours
  // In font units, of which `UnitsPerEm` make the size in pixels.
  hb_font_t* Shaping() const { return shaping_; }
  float UnitsPerEm() const { return unitsPerEm_; }
  float Ascent() const { return ascent_; }  // parts of the size, both positive
  float Descent() const { return descent_; }

  // Strokes are fitted to whole pixels, so that letters of every size are sharp.
  LetterPicture Draw(std::uint32_t glyph, int size, bool bold) const;

 private:
  struct Library;
  FontFace(std::vector<std::byte> bytes, const std::filesystem::path& path);
  LetterPicture DrawOutline(std::uint32_t glyph, int size, bool bold) const;
  LetterPicture DrawColored(std::uint32_t glyph, int size) const;

  std::shared_ptr<Library> library_;
  std::vector<std::byte> bytes_;
  FT_FaceRec_* face_ = nullptr;
  hb_font_t* shaping_ = nullptr;
  std::uint32_t id_;
  bool colored_ = false;
  float unitsPerEm_ = 1, ascent_ = 0, descent_ = 0;
};

}  // namespace engine
