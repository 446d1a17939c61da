#include "engine/graphics/device_picture.h"

#include <algorithm>
#include <cstring>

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
std::vector<std::byte> Halved(const std::vector<std::byte>& from, int width, int height,
                              int channels) {
  const int toWidth = std::max(1, width / 2), toHeight = std::max(1, height / 2);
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
  DevicePicture made{.width = picture.width, .height = picture.height, .Pixels = pixels};
  const RowsFromBottom rows(picture);
  const std::size_t count = static_cast<std::size_t>(picture.width) * picture.height;
  const std::size_t channels = ChannelsOf(pixels);
  std::vector<std::byte>& whole = made.Levels.emplace_back(count * channels);
  if (channels < 4) {  // the last one is alpha
    for (std::size_t i = 0; i < count; ++i) {
      if (channels > 1) whole[i * channels] = std::byte{rows.data()[i * 4]};
      whole[(i + 1) * channels - 1] = std::byte{rows.data()[i * 4 + 3]};
    }
  } else if (count > 0) {
    std::memcpy(whole.data(), rows.data(), whole.size());
  }
  if (mipmaps) made.AddMipmaps();
  return made;
}

DevicePicture DevicePicture::OfGamePicture(std::span<const std::byte> file, bool takesBlocks,
                                           bool mipmaps) {
  const GamePictureBlocks blocks = ReadGamePictureBlocks(file);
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
  width = std::max(1, width / 2);
  height = std::max(1, height / 2);
}

void DevicePicture::AddMipmaps() {
  const auto channels = static_cast<int>(ChannelsOf(Pixels));
  Levels.resize(1);
  for (int across = width, up = height; across > 1 || up > 1;
       across = std::max(1, across / 2), up = std::max(1, up / 2))
    Levels.push_back(Halved(Levels.back(), across, up, channels));
}

}  // namespace engine
