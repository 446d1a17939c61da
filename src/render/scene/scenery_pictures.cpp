/*
 * Paints the pictures of clouds, disc and waves pixel by pixel from formulas and paper noise.
 * Clouds are built up from strips, each drawn column by column in three layers that FillColumn
 * blends over what is there; disc and waves compute each pixel on its own. Nothing is kept between
 * calls, and the dice start from a fixed number, so the same arguments give the same picture.
 */
#include "render/scene/scenery_pictures.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <vector>

#include "engine/core/random.h"
#include "engine/platform/maths.h"
#include "render/scene/paper_noise.h"

namespace render {
namespace {

constexpr float Pi = 3.14159265f;

std::uint8_t Byte(float value) {
  return static_cast<std::uint8_t>(std::lround(engine::Clamp01(value) * 255));
}

engine::Picture Empty(int width, int height) {
  engine::Picture picture{.width = width, .height = height};
  // The new bytes are 0, so a picture starts black and fully transparent, which FillColumn needs
  // for its blending.
  picture.Rgba.resize(static_cast<std::size_t>(width) * height * 4);
  return picture;
}

// One column of a scrap, from the top down, with soft ends.
void FillColumn(engine::Picture& picture, int x, float top, float bottom, float tone, float cover) {
  const int from = std::max(0, static_cast<int>(std::floor(top)));
  const int to = std::min(picture.height - 1, static_cast<int>(std::floor(bottom)));
  for (int y = from; y <= to; ++y) {
    const auto row = static_cast<float>(y);
    // The share of this row that the scrap covers: with a top of 2.25, row 2 gets 0.75 and the
    // rows below it 1, down to the bottom.
    const float part = engine::Clamp01(std::min(row + 1, bottom) - std::max(row, top));
    std::uint8_t* pixel = picture.At(x, y);
    const float alpha = static_cast<float>(pixel[3]) / 255;
    // The tone is blended by coverage, but the opacity takes the larger value, so overlapping
    // scraps don't grow denser. Half a row of tone 0.8 over tone 1 at alpha 0.85 gives a sum of
    // about 0.925 and a tone of 0.89; with a cover of 0.73, alpha stays 0.85.
    const float sum = part + alpha * (1 - part);
    if (sum <= 0) continue;
    const float old = static_cast<float>(pixel[0]) / 255;
    pixel[0] = Byte((tone * part + old * alpha * (1 - part)) / sum);
    pixel[3] = Byte(std::max(alpha, part * cover));
  }
}

struct Strip {
  float Left, Middle, Length, height, Seed;
};

void DrawStrip(engine::Picture& picture, const Strip& strip) {
  const int first = static_cast<int>(strip.Left), columns = static_cast<int>(strip.Length);
  for (int i = 1; i < columns; ++i) {
    const float part = static_cast<float>(i) / static_cast<float>(columns);
    // 0 at both ends and 1 in the middle, so a strip thins out to nothing on either side.
    const float swell = std::pow(std::sin(Pi * part), 0.7f);
    const auto at = static_cast<float>(i);
    const float wide = std::pow(PaperLayers(at / 70 + strip.Seed, strip.Seed, 2), 1.3f);
    const float fine = PaperLayers(at / 12 + strip.Seed, strip.Seed + 4, 2);
    const float torn = PaperNoise(at / 3.1f + strip.Seed, strip.Seed + 9);
    const float up =
        swell * strip.height * (0.2f + 2.1f * wide) + (fine * 4.5f + torn * 2.2f) * swell;
    const float down = swell * strip.height * (0.1f + 0.25f * fine);
    // Rises from 0 to 1 over the first tenth of the strip and falls again over the last: 0.5 at a
    // twentieth.
    const float ends = std::min({1.0f, part * 10, (1 - part) * 10});
    // What runs over the right edge goes on at the left, so the picture repeats: in a width of
    // 4096, column 4200 lands on 104.
    const int x = (first + i) % picture.width;
    const float middle = strip.Middle;
    // Each layer starts lower and is darker than the one before, while all three end at the same
    // bottom. Drawn in another order, the pale one would cover the others.
    FillColumn(picture, x, middle - up * 1.03f - 2 * ends, middle + down, 1, 0.85f);
    FillColumn(picture, x, middle - up * 0.88f + 1.5f * ends, middle + down, 0.8f, 0.73f);
    FillColumn(picture, x, middle - up * 0.42f + strip.height * 0.22f * ends, middle + down, 0.62f,
               0.63f);
  }
}

}  // namespace

engine::Picture CloudPicture(int width, int height) {
  engine::Picture picture = Empty(width, height);
  picture.Rows = engine::PictureRows::TopFirst;
  engine::Random dice(79);
  const float scale = static_cast<float>(width) / 4096;
  for (int i = 0; i < 74; ++i) {
    // From 0.34 to 0.94 of the height, and the exponent draws strips towards the horizon. Lower
    // ones are shorter and flatter: the factor for length falls from about 1 to 0.55, that for
    // height from 1.01 to 0.41. Another order of the dice calls would change the whole picture.
    const float low = 0.34f + 0.6f * std::pow(dice.Float(), 0.75f);
    DrawStrip(picture, {.Left = dice.Float(0, static_cast<float>(width)),
                        .Middle = static_cast<float>(height) * low,
                        .Length = dice.Float(120, 540) * (1.25f - low * 0.75f) * scale,
                        .height = dice.Float(15, 41) * (1.35f - low) * scale,
                        .Seed = dice.Float(0, 99)});
  }
  for (std::size_t i = 0; i < picture.Rgba.size(); i += 4) {
    // No dark rims where the picture is drawn smaller.
    if (picture.Rgba[i + 3] == 0) picture.Rgba[i] = 200;
    picture.Rgba[i + 1] = picture.Rgba[i + 2] = picture.Rgba[i];
  }
  return picture;
}

engine::Picture DiscPicture(int size, float lit) {
  engine::Picture picture = Empty(size, size);
  const float middle = static_cast<float>(size) / 2, pixel = 2 / static_cast<float>(size);
  // Turns a distance inside an edge into cover: half on the edge itself, full half a pixel further
  // in.
  const auto within = [&](float distance) { return engine::Clamp01(distance / pixel + 0.5f); };
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      const float right = (static_cast<float>(x) + 0.5f - middle) / middle;
      const float up = (static_cast<float>(y) + 0.5f - middle) / middle;
      const float away = std::hypot(right, up);
      // The border of light and shade is half an ellipse.
      const float half = std::sqrt(std::max(0.0f, 0.4f - up * up));
      // At 0.5 the border is the middle line and half the disc shines; at 0.25 it lies halfway to
      // the rim. Negative values mirror the side, not the border.
      const float border = half * (1 - 2 * std::fabs(lit));
      const float side = lit >= 0 ? right : -right;
      // A full disc skips the border, which would otherwise run along the far rim and leave it
      // half bright.
      const float bright = std::fabs(lit) >= 1 ? 1 : within(side - border);
      const float disc = within(0.6325f - away) * (0.12f + 0.88f * bright);
      const float ring = within(0.95f - away) * within(away - 0.86f) * 0.26f;
      std::uint8_t* to = picture.At(x, y);
      to[0] = to[1] = to[2] = 255;
      to[3] = Byte(std::max(disc, ring));
    }
  }
  return picture;
}

engine::Picture WavePicture(int size) {
  engine::Picture picture = Empty(size, size);
  const auto height = [&](int x, int y) {
    const float part = 1 / static_cast<float>(size);
    return PaperLayers(static_cast<float>(x) * part * 8, static_cast<float>(y) * part * 12, 3, 8,
                       12);
  };
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      std::uint8_t* to = picture.At(x, y);
      const float u = static_cast<float>(x) / static_cast<float>(size);
      const float v = static_cast<float>(y) / static_cast<float>(size);
      // The slope is taken between the pixels two to either side, and flat water is 0.5. A
      // difference of 0.1 gives 0.8, stored as 204.
      to[0] = Byte(0.5f + (height(x + 2, y) - height(x - 2, y)) * 3);
      to[1] = Byte(0.5f + (height(x, y + 2) - height(x, y - 2)) * 3);
      // The last two numbers match the factors of u and v, so the noise repeats where the picture
      // does; the added 3 and 5 only shift it.
      to[2] = Byte(PaperLayers(u * 14 + 3, v * 14 + 5, 3, 14, 14));
      to[3] = Byte(PaperLayers(u * 18 + 11, v * 16, 2, 18, 16) * 1.15f);
    }
  }
  return picture;
}

}  // namespace render
