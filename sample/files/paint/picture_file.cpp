/*
 * Turns a painted canvas into the bytes of a DDS file, with plain pixels or 4 by 4 blocks. Read
 * first undoes the multiplication by alpha, and the rest works on those pixels. Whether one of
 * them is less than opaque decides once between DXT5 and DXT1 for blocks, and both the header and
 * the block loop follow that answer. The plain way spreads colours into clear pixels before
 * copying; the block way leaves clear pixels out when it picks a block's colours.
 */
#include "sample/files/paint/picture_file.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <vector>

namespace sample {
namespace {

using Pixel = std::array<std::uint8_t, 4>;  // blue, green, red, alpha; not multiplied

struct Pixels {
  int Width, Height;
  std::vector<Pixel> All;
  Pixel& At(int x, int y) { return All[static_cast<std::size_t>(y) * Width + x]; }
};

// Clear pixels take the colour of their neighbours: a stretched picture has no dark rim then.
void SpreadColours(Pixels& pixels) {
  // Finds are kept aside until the pass is over. Written at once, a colour would run on along the
  // scan through a whole clear area; this way it goes one pixel a pass.
  std::vector<std::pair<Pixel*, Pixel>> spread;
  for (int pass = 0; pass < 2; ++pass) {
    spread.clear();
    for (int y = 0; y < pixels.Height; ++y)
      for (int x = 0; x < pixels.Width; ++x) {
        Pixel& pixel = pixels.At(x, y);
        // Read leaves clear pixels all zero, which is the mark tested here. A pixel filled in the
        // first pass keeps alpha 0 but can have a colour, so the second pass can spread from it.
        if (pixel != Pixel{}) continue;
        const Pixel* near = nullptr;
        if (x > 0 && (&pixel)[-1] != Pixel{}) near = &pixel - 1;
        if (x + 1 < pixels.Width && (&pixel)[1] != Pixel{}) near = &pixel + 1;
        if (y > 0 && (&pixel)[-pixels.Width] != Pixel{}) near = &pixel - pixels.Width;
        if (y + 1 < pixels.Height && (&pixel)[pixels.Width] != Pixel{})
          near = &pixel + pixels.Width;
        if (near != nullptr) spread.push_back({&pixel, {(*near)[0], (*near)[1], (*near)[2], 0}});
      }
    for (const auto& [pixel, colour] : spread) *pixel = colour;
  }
}

Pixels Read(const Canvas& canvas) {
  Pixels pixels{canvas.PixelWidth(), canvas.PixelHeight(), {}};
  pixels.All.resize(static_cast<std::size_t>(pixels.Width) * pixels.Height);
  const std::uint8_t* const from = canvas.Pixels();
  for (int y = 0; y < pixels.Height; ++y)
    for (int x = 0; x < pixels.Width; ++x) {
      const std::uint8_t* const multiplied = from + y * canvas.RowBytes() + x * 4;
      const int alpha = multiplied[3];
      // Alpha divides below, so clear pixels must leave here. For the others half of alpha is
      // added to round: 64 at alpha 128 gives (16320 + 64) / 128 = 128.
      if (alpha == 0) continue;
      Pixel& pixel = pixels.At(x, y);
      for (int i = 0; i < 3; ++i)
        pixel[i] =
            static_cast<std::uint8_t>(std::min((multiplied[i] * 255 + alpha / 2) / alpha, 255));
      pixel[3] = static_cast<std::uint8_t>(alpha);
    }
  return pixels;
}

std::uint16_t To565(const Pixel& p) {
  return static_cast<std::uint16_t>((p[2] * 31 + 127) / 255 << 11 | (p[1] * 63 + 127) / 255 << 5 |
                                    (p[0] * 31 + 127) / 255);
}

Pixel From565(std::uint16_t c) {
  return {static_cast<std::uint8_t>((c & 31) * 255 / 31),
          static_cast<std::uint8_t>((c >> 5 & 63) * 255 / 63),
          static_cast<std::uint8_t>((c >> 11) * 255 / 31), 255};
}

// Four pixels square in eight bytes: the ends of the block's longest colour axis, and for each
// pixel the nearest of four steps between them.
std::array<std::byte, 8> ColourBlock(std::array<Pixel, 16> block) {
  // Clear pixels take no part: they become copies of one that shows.
  const auto seen = std::ranges::find_if(block, [](const Pixel& p) { return p[3] > 0; });
  for (Pixel& p : block)
    if (p[3] == 0 && seen != block.end()) p = *seen;
  double mean[3] = {}, axis[3] = {1, 1, 1};
  for (const Pixel& p : block)
    for (int i = 0; i < 3; ++i) mean[i] += p[i] / 16.0;
  double spread[3][3] = {};
  for (const Pixel& p : block)
    for (int i = 0; i < 3; ++i)
      for (int j = 0; j < 3; ++j) spread[i][j] += (p[i] - mean[i]) * (p[j] - mean[j]);
  // Multiplying a vector by the spread again and again turns it towards the direction in which the
  // colours differ most. Dividing by the largest part keeps the numbers in bounds. A block of one
  // colour has a length of 0, which can't be divided by, and there the old axis serves as well as
  // another.
  for (int round = 0; round < 6; ++round) {
    double next[3] = {}, length = 0;
    for (int i = 0; i < 3; ++i) {
      for (int j = 0; j < 3; ++j) next[i] += spread[i][j] * axis[j];
      length = std::max(length, std::abs(next[i]));
    }
    if (length == 0) break;
    for (int i = 0; i < 3; ++i) axis[i] = next[i] / length;
  }
  const auto along = [&](const Pixel& p) {
    return p[0] * axis[0] + p[1] * axis[1] + p[2] * axis[2];
  };
  const auto [low, high] = std::ranges::minmax_element(block, {}, along);
  std::uint16_t ends[2] = {To565(*high), To565(*low)};
  // The order of the ends is part of the format: with the first one greater, a DXT1 block has four
  // colours, otherwise three and a clear one.
  if (ends[0] < ends[1]) std::swap(ends[0], ends[1]);
  std::uint32_t choices = 0;
  if (ends[0] != ends[1]) {
    // Pixels are matched with the ends as they read back from 16 bits, not with the exact ones:
    // red 200 is stored as 24 and comes back as 197.
    const Pixel a = From565(ends[0]), b = From565(ends[1]);
    int steps[4][3];
    for (int i = 0; i < 3; ++i) {
      steps[0][i] = a[i];
      steps[1][i] = b[i];
      steps[2][i] = (2 * a[i] + b[i]) / 3;
      steps[3][i] = (a[i] + 2 * b[i]) / 3;
    }
    for (int p = 0; p < 16; ++p) {
      int best = 0, least = 1 << 30;
      for (int s = 0; s < 4; ++s) {
        int distance = 0;
        for (int i = 0; i < 3; ++i) {
          const int gap = block[p][i] - steps[s][i];
          distance += gap * gap;
        }
        if (distance < least) least = distance, best = s;
      }
      choices |= static_cast<std::uint32_t>(best) << 2 * p;
    }
  }
  std::array<std::byte, 8> bytes;
  engine::StoreLittle(bytes.data(), ends[0]);
  engine::StoreLittle(bytes.data() + 2, ends[1]);
  engine::StoreLittle(bytes.data() + 4, choices);
  return bytes;
}

// The same for alpha: two ends and six steps between them.
std::array<std::byte, 8> AlphaBlock(const std::array<Pixel, 16>& block) {
  const auto alpha = [](const Pixel& p) { return p[3]; };
  const auto [low, high] = std::ranges::minmax(block, {}, alpha);
  const int from = high[3], to = low[3];
  std::uint64_t bits = static_cast<std::uint64_t>(from) | static_cast<std::uint64_t>(to) << 8;
  // Equal ends would divide by zero; the choices then stay 0, which picks the first end.
  for (int p = 0; p < 16 && from != to; ++p) {
    const int step = ((from - block[p][3]) * 7 + (from - to) / 2) / (from - to);
    // Steps count from the high end, but the format numbers the two ends 0 and 1 and the rest from
    // 2. Between 255 and 0, alpha 128 gives 1016 / 255 = step 3, stored as 4.
    const std::uint64_t choice = step == 0 ? 0 : step == 7 ? 1 : step + 1;
    bits |= choice << (16 + 3 * p);
  }
  std::array<std::byte, 8> bytes;
  engine::StoreLittle(bytes.data(), bits);
  return bytes;
}

engine::Bytes Header(int width, int height, PictureCode code, bool clear) {
  engine::Bytes header(128);
  const auto put = [&](int word, std::uint32_t value) {
    engine::StoreLittle(header.data() + word * 4, value);
  };
  std::memcpy(header.data(), "DDS ", 4);
  put(1, 124);
  put(2, code == PictureCode::Plain ? 0x100F : 0x81007);  // which fields count
  put(3, height);
  put(4, width);
  // Bytes of one row for plain pixels, of the whole picture for blocks: 100 by 50 in DXT5 is 25 *
  // 13 * 16 = 5200, with part blocks rounded up.
  put(5, code == PictureCode::Plain ? width * 4
                                    : (width + 3) / 4 * ((height + 3) / 4) * (clear ? 16 : 8));
  put(19, 32);
  if (code == PictureCode::Plain) {
    put(20, 0x41);  // colours with alpha
    put(22, 32);
    put(23, 0x00FF0000);
    put(24, 0x0000FF00);
    put(25, 0x000000FF);
    put(26, 0xFF000000);
  } else {
    put(20, 4);
    std::memcpy(header.data() + 21 * 4, clear ? "DXT5" : "DXT1", 4);
  }
  put(27, 0x1000);
  return header;
}

}  // namespace

engine::Bytes PictureFile(const Canvas& canvas, PictureCode code) {
  Pixels pixels = Read(canvas);
  const bool clear = std::ranges::any_of(pixels.All, [](const Pixel& p) { return p[3] < 255; });
  engine::Bytes file = Header(pixels.Width, pixels.Height, code, clear);
  if (code == PictureCode::Plain) {
    SpreadColours(pixels);
    const auto* const first = reinterpret_cast<const std::byte*>(pixels.All.data());
    file.insert(file.end(), first, first + pixels.All.size() * sizeof(Pixel));
    return file;
  }
  // Past the right and bottom borders the last column and row repeat: in a picture 6 wide, the
  // second block takes columns 4, 5, 5, 5.
  for (int y = 0; y < pixels.Height; y += 4)
    for (int x = 0; x < pixels.Width; x += 4) {
      std::array<Pixel, 16> block;
      for (int i = 0; i < 16; ++i)
        block[i] = pixels.At(std::min(x + i % 4, pixels.Width - 1),
                             std::min(y + i / 4, pixels.Height - 1));
      const auto add = [&](const std::array<std::byte, 8>& bytes) {
        file.insert(file.end(), bytes.begin(), bytes.end());
      };
      // DXT5 wants the alpha half in front of the colours.
      if (clear) add(AlphaBlock(block));
      add(ColourBlock(block));
    }
  return file;
}

}  // namespace sample
