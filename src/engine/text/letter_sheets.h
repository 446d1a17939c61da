#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/device_picture.h"

namespace engine {

class FontFace;
class Texture;

// Sheets that hold the pictures of all letters in use: of most their alpha only, others bring their
// colours and have sheets of their own. A new sheet comes when the last one is full; past `Kept`
// sheets the one unused for longest is emptied and filled anew. Main thread only.
class LetterSheets {
 public:
  static constexpr int Side = 1024;
  static constexpr std::size_t Kept = 8;
  static constexpr std::int64_t Rest = 120;  // frames without use before a sheet may be emptied

  struct Letter {
    std::uint16_t Sheet = 0;
    std::int16_t Left = 0, Top = 0;       // from the pen; `top` upwards from the baseline
    std::uint16_t width = 0, height = 0;  // 0: nothing to draw
    int Advance = 0;
    Rect Uv;
  };
  struct Sheet {
    DevicePicture Picture;
    std::shared_ptr<engine::Texture> Texture;  // once somebody drew with it
    int ChangedTop = 0, ChangedBottom = 0;     // rows from the top that the texture lacks
    std::int64_t LastUsed = 0;
    int ShelfTop = 0, ShelfHeight = 0, ShelfWidth = 0;
    bool Free = false;
  };

  struct Wish {
    const FontFace& Face;
    std::uint32_t Glyph;
    int Size;
    bool Bold;
    bool Rim;  // what lies around the letter, in place of it
  };
  // Draws the letter when it is new. Valid until the frame ends.
  const Letter& Find(const Wish& wish);
  Sheet& At(int sheet) { return sheets_.at(static_cast<std::size_t>(sheet)); }
  std::size_t Count() const { return sheets_.size(); }
  // Sheets of the set bits (the last bit stands for all from there on) are in use this frame.
  void Touch(std::uint64_t sheets) { touched_ |= sheets; }
  static std::uint64_t Bit(int sheet) { return std::uint64_t{1} << (sheet < 63 ? sheet : 63); }
  // The bit of a sheet that was emptied, whose letters nobody may draw any more; 0: none.
  std::uint64_t EndFrame();

 private:
  struct Key {
    std::uint64_t Face, Looks;
    friend bool operator==(const Key&, const Key&) = default;
  };
  struct KeyHash {
    std::size_t operator()(const Key& key) const {
      return (key.Face * 0x9E3779B97F4A7C15u) ^ (key.Looks * 0xC2B2AE3D27D4EB4Fu >> 7);
    }
  };
  void Place(Letter& letter, DevicePicture::Kind pixels);
  void OpenSheet(DevicePicture::Kind pixels);
  std::size_t& Filling(DevicePicture::Kind pixels) {
    return filling_[pixels == DevicePicture::Kind::White ? 0 : 1];
  }

  static constexpr std::size_t None = ~std::size_t{0};
  std::vector<Sheet> sheets_;
  std::array<std::size_t, 2> filling_{None, None};  // white letters, others
  std::unordered_map<Key, Letter, KeyHash> letters_;
  std::uint64_t touched_ = 0;
  std::int64_t frame_ = 0;
};

}  // namespace engine
