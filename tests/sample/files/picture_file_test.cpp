/*
 * Paints small canvases, encodes them as game pictures, decodes them with the engine and bounds
 * the largest error in a channel. A second test draws an endless sheet of paper and looks at its
 * torn lower edge.
 */
#include "sample/files/paint/picture_file.h"

#include <algorithm>
#include <cstdlib>
#include <gtest/gtest.h>

#include "engine/graphics/game_picture.h"
#include "sample/files/paint/paper.h"

namespace sample {
namespace {

// The largest difference of one colour between the canvas and what the client reads.
int Difference(const Canvas& canvas, PictureCode code) {
  const engine::Picture read = engine::DecodeGamePicture(PictureFile(canvas, code));
  EXPECT_EQ(read.width, canvas.PixelWidth());
  EXPECT_EQ(read.height, canvas.PixelHeight());
  int worst = 0;
  for (int y = 0; y < read.height; ++y)
    for (int x = 0; x < read.width; ++x) {
      const std::uint8_t* const painted = canvas.Pixels() + y * canvas.RowBytes() + x * 4;
      const std::uint8_t* const seen = read.At(x, y);
      // The two sides store their colours in opposite order, hence 2 - i. What was read is brought
      // to the painted form: 200 at alpha 128 becomes 200 * 128 / 255 = 100.
      for (int i = 0; i < 3; ++i)  // painted colours are multiplied by alpha
        worst = std::max(worst, std::abs(painted[2 - i] - seen[i] * seen[3] / 255));
      worst = std::max(worst, std::abs(painted[3] - seen[3]));
    }
  return worst;
}

TEST(PictureFile, IsReadAsItWasPainted) {
  Canvas clear(30, 22, 1);
  clear.Fill(Outline::Disc(15, 11, 9), Rgb(0xE0674A, 0.5));
  clear.Fill(Outline::Disc(15, 11, 5), Rgb(0x2A4B70));
  EXPECT_LE(Difference(clear, PictureCode::Plain), 1);
  EXPECT_LE(Difference(clear, PictureCode::Blocks), 24);
  Canvas full(32, 32, 1);
  full.Fill(Outline::Box(0, 0, 32, 32), Paint(Rgb(0xF4E9CF), Rgb(0x2A4B70), 0, 32));
  EXPECT_LE(Difference(full, PictureCode::Blocks), 12);
}

TEST(Sheet, ClosesAfterItsWidthWhenEndless) {
  constexpr int Width = 256, Height = 44;
  Canvas strip(Width, Height, 1);
  DrawSheet(strip, 0, 0, Width, 33, dye::Madder, {.Seed = 5, .Endless = true});
  const auto torn = [&](int x) {  // the lowest row that is still paper
    // Climbs from the bottom past all that is too dark in byte 2; a column without paper ends at
    // row 0.
    int row = Height - 1;
    while (row > 0 && strip.Pixels()[row * strip.RowBytes() + x * 4 + 2] < 90) --row;
    return row;
  };
  // Columns 0 and 255 become neighbours when the strip repeats, so their edges may differ by two
  // rows at most.
  EXPECT_NEAR(torn(0), torn(Width - 1), 2);
  int lowest = Height, highest = 0;
  for (int x = 0; x < Width; ++x) {
    lowest = std::min(lowest, torn(x));
    highest = std::max(highest, torn(x));
  }
  EXPECT_GE(highest - lowest, 3) << "The edge is straight";
}

}  // namespace
}  // namespace sample
