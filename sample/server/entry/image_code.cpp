/*
 * Draws a row of digits as a picture with one bit for each pixel and packs it with zlib. Each
 * pixel of the digits' area is traced back to a dot in the table and set if the dot is. The sizes
 * before and after packing are returned with the data.
 */
#include "sample/server/entry/image_code.h"

#include <array>

#include "engine/platform/compression.h"

namespace sample {
namespace {

// Five rows of three dots for each digit, the left one in the highest bit.
constexpr std::array<std::array<std::uint8_t, 5>, 10> Digits = {{{7, 5, 5, 5, 7},
                                                                 {2, 6, 2, 2, 7},
                                                                 {7, 1, 7, 4, 7},
                                                                 {7, 1, 3, 1, 7},
                                                                 {5, 5, 7, 1, 1},
                                                                 {7, 4, 7, 1, 7},
                                                                 {7, 4, 7, 5, 7},
                                                                 {7, 1, 2, 2, 2},
                                                                 {7, 5, 7, 5, 7},
                                                                 {7, 5, 7, 1, 7}}};
constexpr int Dot = 8, Margin = 12, Step = 4 * Dot;

}  // namespace

net::ImageCodeReceived DrawImageCode(std::string_view digits) {
  // Rounded up so that a row fills whole bytes. Four digits need 2 * 12 + 4 * 32 = 152, already a
  // multiple of 8; with a height of 64 that makes 1216 bytes.
  int width = (2 * Margin + Step * static_cast<int>(digits.size()) + 7) / 8 * 8;
  int height = 2 * Margin + 5 * Dot;
  engine::Bytes bits(static_cast<std::size_t>(width * height / 8));
  for (int y = 0; y < 5 * Dot; ++y)
    for (int x = 0; x < Step * static_cast<int>(digits.size()); ++x) {
      auto digit = static_cast<std::size_t>(digits[x / Step] - '0');
      int column = x % Step / Dot;
      // The digit is tested before it is used as an index; any other sign leaves a blank place.
      // Column 3 is the gap between digits.
      if (digit > 9 || column > 2 || !(Digits[digit][y / Dot] >> (2 - column) & 1)) continue;
      int at = (y + Margin) * width + x + Margin;
      // The leftmost of eight pixels is the lowest bit, the other way round from Digits.
      bits[at / 8] |= std::byte{1} << (at % 8);
    }
  auto packed = engine::Pack(bits, engine::Packing::Zlib);
  auto size = static_cast<std::uint16_t>(packed.size());
  return {0,
          static_cast<std::uint16_t>(size + 8),
          size,
          static_cast<std::uint16_t>(bits.size()),
          static_cast<std::uint16_t>(width),
          static_cast<std::uint16_t>(height),
          std::move(packed)};
}

}  // namespace sample
