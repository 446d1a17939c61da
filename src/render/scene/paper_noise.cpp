/*
 * Blends random numbers on a grid of 256 by 256 into smooth noise. PaperNoise reads the four
 * corners around a point, and PaperLayers adds it up at ever finer scales. The grid has a fixed
 * seed, so each run gets the same.
 */
#include "render/scene/paper_noise.h"

#include <array>
#include <cmath>
#include <cstddef>

#include "engine/core/random.h"

namespace render {
namespace {

const std::array<float, 65536>& Grid() {
  static const auto grid = [] {
    std::array<float, 65536> made;
    engine::Random dice(7);
    for (float& value : made) value = dice.Float();
    return made;
  }();
  return grid;
}

// The remainder keeps its sign: -1 with a period of 5 gives -1 and then 4. The period mustn't be
// 0.
int Wrapped(int at, int period) {
  const int rest = at % period;
  return (rest < 0 ? rest + period : rest) & 255;
}

}  // namespace

float PaperNoise(float x, float y, int periodX, int periodY) {
  const float left = std::floor(x), low = std::floor(y);
  float partX = x - left, partY = y - low;
  // Eases in and out, 0.25 becoming 0.156, so that no creases show along the grid.
  partX *= partX * (3 - 2 * partX);
  partY *= partY * (3 - 2 * partY);
  const int column = static_cast<int>(left), row = static_cast<int>(low);
  const auto at = [&](int i, int j) {
    return Grid()[static_cast<std::size_t>(Wrapped(column + i, periodX) << 8 |
                                           Wrapped(row + j, periodY))];
  };
  const float bottom = at(0, 0) + (at(1, 0) - at(0, 0)) * partX;
  const float top = at(0, 1) + (at(1, 1) - at(0, 1)) * partX;
  return bottom + (top - bottom) * partY;
}

// The periods double with the coordinates, so the layers repeat together. Three layers have a
// `whole` of 0.875; dividing by it brings the sum back to 0 to 1. With no layers that would be 0 /
// 0.
float PaperLayers(float x, float y, int layers, int periodX, int periodY) {
  float sum = 0, whole = 0, share = 0.5f;
  for (int i = 0; i < layers; ++i) {
    sum += share * PaperNoise(x + 17 * static_cast<float>(i), y, periodX, periodY);
    whole += share;
    share /= 2;
    x *= 2, y *= 2;
    periodX *= 2, periodY *= 2;
  }
  return sum / whole;
}

}  // namespace render
