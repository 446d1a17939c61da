/*
 * Prepares pixel data for upload without calling the graphics library. A decoded picture has its
 * rows turned over and its channels reduced to those wanted, then each mipmap is averaged from the
 * one before. A file that holds compressed blocks skips decoding when the device and the blocks
 * allow it. The levels run from the largest down, so a smaller picture is had by dropping the
 * first.
 */
#include "engine/graphics/device_picture.h"

#include <algorithm>

#include "engine/graphics/game_picture.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/texture_upload.h"

namespace engine {
namespace {

std::size_t ChannelsOf(DevicePicture::Kind pixels) {
  using enum DevicePicture::Kind;
  return pixels == White ? 1 : pixels == Grey ? 2 : 4;
}

// The next smaller mipmap: each pixel the mean of up to four.
template <int channels>
std::vector<std::byte> Halved(const std::vector<std::byte>& from, int width, int height) {
  const int toWidth = std::max(1, width / 2), toHeight = std::max(1, height / 2);
  // Steps of 0 on a side of one pixel make the samples fall together: 10 and 20 in a single column
  // give (10 + 10 + 20 + 20 + 2) / 4 = 15. The 2 rounds to the nearest value.
  const int right = width > 1 ? channels : 0, up = height > 1 ? width * channels : 0;
  std::vector<std::byte> to(static_cast<std::size_t>(toWidth) * toHeight * channels);
  auto* pixel = reinterpret_cast<std::uint8_t*>(to.data());
  for (int y = 0; y < toHeight; ++y) {
    const auto* source =
        reinterpret_cast<const std::uint8_t*>(from.data()) + static_cast<std::size_t>(y) * 2 * up;
    for (int x = 0; x < toWidth; ++x, source += 2 * right, pixel += channels)
      for (int i = 0; i < channels; ++i)
        pixel[i] = static_cast<std::uint8_t>(
            (source[i] + source[i + right] + source[i + up] + source[i + right + up] + 2) / 4);
  }
  return to;
}

}  // namespace

DevicePicture DevicePicture::Of(const Picture& picture, bool mipmaps, Kind pixels) {
  CheckPixels(picture);
  DevicePicture made{.width = picture.width, .height = picture.height, .Pixels = pixels};
  const std::size_t channels = ChannelsOf(pixels);
  const std::size_t row = static_cast<std::size_t>(picture.width) * 4;
  std::vector<std::byte>& whole = made.Levels.emplace_back();
  whole.reserve(row / 4 * channels * static_cast<std::size_t>(picture.height));
  // The last row goes first, since the device counts from the bottom.
  for (int y = picture.height - 1; y >= 0; --y) {
    const auto* from = reinterpret_cast<const std::byte*>(picture.At(0, y));
    if (channels == 4) {
      whole.insert(whole.end(), from, from + row);
      continue;
    }
    whole.resize(whole.size() + row / 4 * channels);
    std::byte* to = whole.data() + whole.size() - row / 4 * channels;
    for (std::size_t i = 0; i < row; i += 4) {  // the last one is alpha
      if (channels > 1) *to++ = from[i];
      *to++ = from[i + 3];
    }
  }
  if (mipmaps) made.AddMipmaps();
  return made;
}

DevicePicture DevicePicture::OfGamePicture(std::span<const std::byte> file, bool takesBlocks,
                                           bool mipmaps) {
  const GamePictureBlocks blocks = ReadGamePictureBlocks(file);
  // Compressed blocks can't be averaged like pixels, so a file lacking mipmaps that are wanted has
  // to be decoded.
  if (!takesBlocks || !blocks.CanBeTurnedOver() || (mipmaps && !blocks.HasAllMipmaps()))
    return Of(DecodeGamePicture(file), mipmaps);
  DevicePicture made{.width = blocks.width,
                     .height = blocks.height,
                     .Pixels = Kind::Blocks,
                     .BlockFormat = blocks.DeviceFormat()};
  const int levels = mipmaps ? static_cast<int>(blocks.Levels.size()) : 1;
  for (int level = 0; level < levels; ++level) made.Levels.push_back(blocks.TurnedOver(level));
  return made;
}

void DevicePicture::Halve() {
  if (Levels.size() < 2) return;
  Levels.erase(Levels.begin());
  // Rounded as in `Halved`, so that the size fits the level that is now first: 5 x 3 becomes 2 x
  // 1.
  width = std::max(1, width / 2);
  height = std::max(1, height / 2);
}

void DevicePicture::AddMipmaps() {
  const std::size_t channels = ChannelsOf(Pixels);
  const auto halve = channels == 4 ? Halved<4> : channels == 2 ? Halved<2> : Halved<1>;
  Levels.resize(1);
  // 8 x 2 gives 4 x 1, 2 x 1 and 1 x 1; a side that has reached 1 stays there.
  for (int across = width, up = height; across > 1 || up > 1;
       across = std::max(1, across / 2), up = std::max(1, up / 2))
    Levels.push_back(halve(Levels.back(), across, up));
}

}  // namespace engine
