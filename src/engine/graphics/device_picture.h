#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace engine {

struct Picture;

// A picture as the graphics device takes it: from the bottom row up, with its mipmaps. Made on any
// thread, so that a frame only has to hand it over.
struct DevicePicture {
  // Grey: one value for all colours, and alpha. White: alpha only.
  enum class Kind { Colors, Grey, White, Blocks };

  int width = 0, height = 0;
  Kind Pixels = Kind::Colors;
  std::uint32_t BlockFormat = 0;
  std::vector<std::vector<std::byte>> Levels;  // the picture, then its mipmaps: all or none

  static DevicePicture Of(const Picture& picture, bool mipmaps, Kind pixels = Kind::Colors);
  // Of a file, see `DecodeGamePicture`. Its blocks stay as they are where the device takes them.
  static DevicePicture OfGamePicture(std::span<const std::byte> file, bool takesBlocks,
                                     bool mipmaps);
  void AddMipmaps();  // to single pixels
  // Half as wide and high; one without mipmaps stays as it is.
  void Halve();
};

}  // namespace engine
