#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/graphics/picture.h"

namespace engine {

// Decodes one of the game's picture files (".ddj", ".dds": DXT1 to DXT5, or plain 32 bits),
// whatever short header it carries. Top row first. Any thread. Throws "Not a DDS image", "Bad DDS
// size ..." or "DDS format ...".
Picture DecodeGamePicture(std::span<const std::byte> bytes);

enum class BlockFormat { Dxt1, Dxt3, Dxt5, Bgra };

// The same file before decoding, for devices that take the blocks as they are. Refers to the bytes.
struct GamePictureBlocks {
  int width = 0, height = 0;
  BlockFormat Format = BlockFormat::Dxt1;
  std::vector<std::span<const std::byte>> Levels;  // the picture, then its mipmaps

  bool HasAllMipmaps() const;
  // Blocks are 4 x 4 pixels: their rows can change places only where they fill whole blocks.
  bool CanBeTurnedOver() const;
  std::vector<std::byte> TurnedOver(int level) const;  // bottom row first
  std::uint32_t DeviceFormat() const;
};
GamePictureBlocks ReadGamePictureBlocks(std::span<const std::byte> bytes);

}  // namespace engine
