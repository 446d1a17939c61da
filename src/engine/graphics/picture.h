#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace engine {

enum class PictureRows { BottomFirst, TopFirst };

// Pixels in memory, four bytes each in the order red, green, blue, alpha. Any thread.
struct Picture {
  int width = 0;
  int height = 0;
  PictureRows Rows = PictureRows::BottomFirst;
  std::vector<std::uint8_t> Rgba;

  // `fromTop` counts from the upper edge, whatever the order of the rows.
  const std::uint8_t* At(int x, int fromTop) const {
    const int row = Rows == PictureRows::TopFirst ? fromTop : height - 1 - fromTop;
    return Rgba.data() + (static_cast<std::size_t>(row) * width + x) * 4;
  }
  std::uint8_t* At(int x, int fromTop) {
    return const_cast<std::uint8_t*>(std::as_const(*this).At(x, fromTop));
  }
};

// PNG or JPEG by its first bytes; none when the bytes are no sound picture, or one that is larger.
inline constexpr std::uint64_t GreatestPicture = 64u << 20;  // pixels
std::optional<Picture> DecodePicture(std::span<const std::byte> bytes,
                                     std::uint64_t mostPixels = GreatestPicture);
std::vector<std::byte> EncodePng(const Picture& picture, bool withAlpha = false);
std::vector<std::byte> EncodeJpeg(const Picture& picture, int quality = 80);
// Replaces an existing file as a whole; throws when it can't.
void WritePng(const std::filesystem::path& path, const Picture& picture, bool withAlpha = false);

}  // namespace engine
