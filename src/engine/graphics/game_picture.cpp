/*
 * Reads DDS pictures, either into plain RGBA pixels or as blocks that a graphics device takes
 * directly. `ReadGamePictureBlocks` finds the header, checks it and cuts the data into levels;
 * `DecodeGamePicture` builds on it and unpacks the first level alone. The levels only refer to the
 * bytes passed in, which must outlive them. `TurnedOver` reverses the rows of a level without
 * decoding it, and needs `CanBeTurnedOver` to be true. Numbers are copied as they lie in memory,
 * which suits little-endian processors.
 */
#include "engine/graphics/game_picture.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <stdexcept>
#include <string>

#include "engine/graphics/picture_counters.h"

namespace engine {
namespace {

using Format = BlockFormat;

// Keeps the sums of bytes small and the number of levels at 14 or less, from 8192 down to 1.
constexpr int GreatestSide = 8192;

// Copied, as the bytes may lie at any address. The caller makes sure that four of them are left.
std::uint32_t Word(std::span<const std::byte> bytes, std::size_t at) {
  std::uint32_t word;
  std::memcpy(&word, bytes.data() + at, 4);
  return word;
}

// The first letter goes into the lowest byte, as `Word` reads it: "DDS " is 0x20534444.
constexpr std::uint32_t Letters(const char (&text)[5]) {
  return static_cast<std::uint32_t>(text[0]) | static_cast<std::uint32_t>(text[1]) << 8 |
         static_cast<std::uint32_t>(text[2]) << 16 | static_cast<std::uint32_t>(text[3]) << 24;
}

std::size_t BlockBytes(Format format) {
  return format == Format::Dxt1 ? 8 : 16;
}

// A block that is only partly filled is stored whole: 5 x 5 pixels of DXT1 take 2 x 2 blocks, 32
// bytes.
std::size_t LevelBytes(Format format, int width, int height) {
  if (format == Format::Bgra) return static_cast<std::size_t>(width) * height * 4;
  return static_cast<std::size_t>((width + 3) / 4) * ((height + 3) / 4) * BlockBytes(format);
}

// Offsets count from the signature: 80 holds the flags, 84 the letters, 88 the bits per pixel, 92
// the mask of red.
Format FormatOf(std::span<const std::byte> header) {
  constexpr std::uint32_t HasLetters = 4;
  const std::uint32_t letters = Word(header, 84);
  if (Word(header, 80) & HasLetters) {
    if (letters == Letters("DXT1")) return Format::Dxt1;
    // Both pairs store their blocks alike and differ only in whether the colors are already
    // multiplied by alpha, which isn't undone here.
    if (letters == Letters("DXT2") || letters == Letters("DXT3")) return Format::Dxt3;
    if (letters == Letters("DXT4") || letters == Letters("DXT5")) return Format::Dxt5;
    std::string name;
    for (std::size_t i = 84; i < 88; ++i) {
      const auto letter = static_cast<char>(header[i]);
      name += letter >= ' ' && letter <= '~' ? letter : '?';
    }
    throw std::runtime_error("DDS format " + name);
  }
  // A picture of 32 bits with another mask of red is refused as well, and the message then says 32
  // bits.
  if (Word(header, 88) != 32 || Word(header, 92) != 0x00FF0000)
    throw std::runtime_error("DDS format " + std::to_string(Word(header, 88)) + " bits");
  return Format::Bgra;
}

using Pixel = std::array<std::uint8_t, 4>;
using Block = std::array<Pixel, 16>;

// Repeats the top bits below, so that the full range is reached: 31 becomes 248 + 7 = 255, and 0
// stays 0.
Pixel Expand565(std::uint32_t packed) {
  const std::uint32_t red = packed >> 11, green = (packed >> 5) & 63, blue = packed & 31;
  return {static_cast<std::uint8_t>(red << 3 | red >> 2),
          static_cast<std::uint8_t>(green << 2 | green >> 4),
          static_cast<std::uint8_t>(blue << 3 | blue >> 2), 255};
}

Pixel Mix(Pixel a, int partsOfA, Pixel b, int partsOfB) {
  Pixel mixed{0, 0, 0, 255};
  for (std::size_t i = 0; i < 3; ++i)
    mixed[i] =
        static_cast<std::uint8_t>((a[i] * partsOfA + b[i] * partsOfB) / (partsOfA + partsOfB));
  return mixed;
}

void DecodeColors(const std::byte* from, bool mayBeClear, Block& block) {
  std::uint16_t first, second;
  std::uint32_t choices;
  std::memcpy(&first, from, 2);
  std::memcpy(&second, from + 2, 2);
  std::memcpy(&choices, from + 4, 4);
  std::array<Pixel, 4> colors{Expand565(first), Expand565(second)};
  // In DXT1 the order of the two colors picks the mode: a greater first one means two mixtures
  // between them, otherwise one mixture and a clear pixel. The other formats have their own alpha
  // and use the four colors in either case.
  if (!mayBeClear || first > second) {
    colors[2] = Mix(colors[0], 2, colors[1], 1);
    colors[3] = Mix(colors[0], 1, colors[1], 2);
  } else {
    colors[2] = Mix(colors[0], 1, colors[1], 1);
    colors[3] = {0, 0, 0, 0};
  }
  // Two bits a pixel, from the lowest up, row by row. This sets alpha too, so `DecodeAlpha` has to
  // come after it.
  for (std::size_t i = 0; i < 16; ++i) block[i] = colors[choices >> (2 * i) & 3];
}

void DecodeAlpha(const std::byte* from, Format format, Block& block) {
  std::uint64_t bits;
  std::memcpy(&bits, from, 8);
  // Four bits a pixel; times 17 spreads them evenly, 15 to 255 and 8 to 136.
  if (format == Format::Dxt3) {
    for (std::size_t i = 0; i < 16; ++i)
      block[i][3] = static_cast<std::uint8_t>((bits >> (4 * i) & 15) * 17);
    return;
  }
  const int first = static_cast<int>(bits & 255), second = static_cast<int>(bits >> 8 & 255);
  std::array<int, 8> steps{first, second, 0, 0, 0, 0, 0, 255};
  // With the greater value first there are six steps between, which overwrite the 0 and 255 at the
  // end of the table. Otherwise there are four and those two stay: 0 and 255 give 51 as the first
  // step, 255 and 0 give 218.
  const int between = first > second ? 6 : 4;
  for (int i = 1; i <= between; ++i)
    steps[static_cast<std::size_t>(i) + 1] =
        (first * (between + 1 - i) + second * i) / (between + 1);
  for (std::size_t i = 0; i < 16; ++i)
    block[i][3] = static_cast<std::uint8_t>(steps[bits >> (16 + 3 * i) & 7]);
}

// Swaps the first `rows` rows of a block, each `bits` wide, beginning at bit 0 of the 64.
std::uint64_t SwapRows(std::uint64_t packed, int rows, int bits) {
  const std::uint64_t mask = (1ull << bits) - 1;
  // Keeps what lies above the swapped rows. Shifting by all 64 bits is undefined, hence the case
  // of its own. Two rows of 8 bits turn 0x44332211 into 0x44331122.
  std::uint64_t turned = rows * bits >= 64 ? 0 : packed >> (rows * bits) << (rows * bits);
  for (int row = 0; row < rows; ++row)
    turned |= (packed >> (row * bits) & mask) << ((rows - 1 - row) * bits);
  return turned;
}

void TurnBlock(std::byte* at, Format format, int rows) {
  std::uint64_t word;
  if (format != Format::Dxt1) {
    std::memcpy(&word, at, 8);
    // DXT3 has 16 bits of alpha a row. DXT5 begins with its two end values, which stay in place,
    // and then has 12 bits a row.
    word = format == Format::Dxt3 ? SwapRows(word, rows, 16)
                                  : (word & 0xFFFF) | SwapRows(word >> 16, rows, 12) << 16;
    std::memcpy(at, &word, 8);
    at += 8;
  }
  std::memcpy(&word, at, 8);
  // The two colors in the lower half stay; the choices above them take 8 bits a row.
  word = (word & 0xFFFFFFFF) | SwapRows(word >> 32, rows, 8) << 32;
  std::memcpy(at, &word, 8);
}

}  // namespace

GamePictureBlocks ReadGamePictureBlocks(std::span<const std::byte> bytes) {
  constexpr std::size_t Header = 128;
  std::size_t start = 0;
  // The signature may come after a short header, at any multiple of 4 up to 64.
  while (start <= 64 && start + 4 <= bytes.size() && Word(bytes, start) != Letters("DDS "))
    start += 4;
  if (start > 64 || bytes.size() < start + Header) throw std::runtime_error("Not a DDS image");
  bytes = bytes.subspan(start);

  GamePictureBlocks blocks;
  const std::uint32_t height = Word(bytes, 12), width = Word(bytes, 16);
  const auto refuseSize = [&] {
    throw std::runtime_error("Bad DDS size " + std::to_string(width) + "x" +
                             std::to_string(height));
  };
  // Compared before the cast, so that a huge number can't turn into a negative side.
  if (width == 0 || height == 0 || width > GreatestSide || height > GreatestSide) refuseSize();
  blocks.width = static_cast<int>(width);
  blocks.height = static_cast<int>(height);
  blocks.Format = FormatOf(bytes);
  // A count of 0 means the picture alone.
  const std::uint32_t levels = std::clamp(Word(bytes, 28), 1u, 14u);
  bytes = bytes.subspan(Header);
  for (std::uint32_t level = 0; level < levels; ++level) {
    const std::size_t size = LevelBytes(blocks.Format, std::max(1, blocks.width >> level),
                                        std::max(1, blocks.height >> level));
    // A file that ends early keeps the levels that are whole; only without the first one is it
    // refused.
    if (bytes.size() < size) break;
    blocks.Levels.push_back(bytes.first(size));
    bytes = bytes.subspan(size);
  }
  if (blocks.Levels.empty()) refuseSize();
  return blocks;
}

Picture DecodeGamePicture(std::span<const std::byte> bytes) {
  const Counted counted(picturesDecoding);
  const GamePictureBlocks blocks = ReadGamePictureBlocks(bytes);
  Picture picture;
  picture.width = blocks.width;
  picture.height = blocks.height;
  picture.Rows = PictureRows::TopFirst;
  picture.Rgba.resize(static_cast<std::size_t>(blocks.width) * blocks.height * 4);
  const std::byte* from = blocks.Levels[0].data();
  if (blocks.Format == Format::Bgra) {
    std::uint8_t* const to = picture.Rgba.data();
    const std::size_t size = picture.Rgba.size();
    for (std::size_t i = 0; i < size; i += 4) {
      std::uint32_t bgra;
      std::memcpy(&bgra, from + i, 4);
      // Swaps red and blue and leaves green and alpha: 0x80112233 becomes 0x80332211.
      const std::uint32_t rgba = (bgra & 0xFF00FF00) | (bgra >> 16 & 0xFF) | (bgra & 0xFF) << 16;
      std::memcpy(to + i, &rgba, 4);
    }
    return picture;
  }
  Block block;
  for (int top = 0; top < blocks.height; top += 4) {
    for (int left = 0; left < blocks.width; left += 4) {
      const bool plain = blocks.Format == Format::Dxt1;
      // Except in DXT1, 8 bytes of alpha come before the colors.
      DecodeColors(plain ? from : from + 8, plain, block);
      if (!plain) DecodeAlpha(from, blocks.Format, block);
      from += BlockBytes(blocks.Format);
      // Blocks at the right and lower edges may reach beyond the picture: at a width of 6 the
      // second one gives 2 pixels a row.
      const auto across = static_cast<std::size_t>(std::min(4, blocks.width - left));
      for (int y = 0; y < std::min(4, blocks.height - top); ++y) {
        std::uint8_t* to = picture.At(left, top + y);
        const Pixel* row = &block[static_cast<std::size_t>(y) * 4];
        if (across == 4)  // a fixed length needs no call
          std::memcpy(to, row, 16);
        else
          std::memcpy(to, row, across * 4);
      }
    }
  }
  return picture;
}

// The longer side decides: 256 x 64 needs 9 levels, from 256 down to 1.
bool GamePictureBlocks::HasAllMipmaps() const {
  return Levels.size() >=
         static_cast<std::size_t>(std::bit_width(static_cast<unsigned>(std::max(width, height))));
}

// A height that is a power of two stays a multiple of 4 at each level, or fits in a single row of
// blocks. A height of 12 works only without mipmaps, as the next level would have 6 rows.
bool GamePictureBlocks::CanBeTurnedOver() const {
  return Format != Format::Bgra && (std::has_single_bit(static_cast<unsigned>(height)) ||
                                    (Levels.size() == 1 && height % 4 == 0));
}

std::vector<std::byte> GamePictureBlocks::TurnedOver(int level) const {
  const std::span<const std::byte> from = Levels[static_cast<std::size_t>(level)];
  const int levelHeight = std::max(1, height >> level);
  const std::size_t row =
      static_cast<std::size_t>((std::max(1, width >> level) + 3) / 4) * BlockBytes(Format);
  std::vector<std::byte> turned(from.size());
  // First whole rows of blocks change places, then the pixel rows inside each block.
  for (std::size_t at = 0; at < from.size(); at += row)
    std::memcpy(&turned[from.size() - row - at], &from[at], row);
  for (std::size_t at = 0; at < turned.size(); at += BlockBytes(Format))
    TurnBlock(&turned[at], Format, std::min(4, levelHeight));
  return turned;
}

std::uint32_t GamePictureBlocks::DeviceFormat() const {
  // Looked up by the value of `BlockFormat`, so both must keep the same order. `Bgra` gives 0, as
  // it has no blocks.
  constexpr std::uint32_t Formats[] = {0x83F1, 0x83F2, 0x83F3, 0};
  return Formats[static_cast<int>(Format)];
}

}  // namespace engine
