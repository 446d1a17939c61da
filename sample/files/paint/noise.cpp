/*
 * Makes smooth noise that is the same on each run, as it reads one table filled from a fixed seed.
 * Noise blends neighbours in two directions, RingNoise in one, and Clouds and TornEdge add up
 * layers of these.
 */
#include "sample/files/paint/noise.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace sample {
namespace {

constexpr int Side = 256;

double Lattice(int x, int y) {
  static const auto values = [] {
    std::array<float, Side * Side> table;
    Random random(7);
    for (float& value : table) value = static_cast<float>(random.Next());
    return table;
  }();
  // Side is a power of two, so the mask wraps negative numbers as well: -1 becomes 255.
  return values[(x & (Side - 1)) * Side + (y & (Side - 1))];
}

double Ease(double t) {
  return t * t * (3 - 2 * t);
}

}  // namespace

double Random::Next() {
  state_ += 0x6D2B79F5u;
  std::uint32_t t = (state_ ^ state_ >> 15) * (1 | state_);
  t = (t + (t ^ t >> 7) * (61 | t)) ^ t;
  return (t ^ t >> 14) / 4294967296.0;
}

double Noise(double x, double y) {
  // A bare cast would take -0.3 to 0 instead of -1.
  const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
  const double u = Ease(x - left), v = Ease(y - top);
  return std::lerp(std::lerp(Lattice(left, top), Lattice(left + 1, top), u),
                   std::lerp(Lattice(left, top + 1), Lattice(left + 1, top + 1), u), v);
}

double Clouds(double x, double y, int layers) {
  double sum = 0, weight = 0.5, all = 0;
  for (int layer = 0; layer < layers; ++layer) {
    sum += weight * Noise(x, y);
    all += weight;
    weight *= 0.5;
    x = x * 2.03 + 17.1;
    y = y * 2.03 + 9.7;
  }
  // Needs at least one layer, or it divides 0 by 0.
  return sum / all;
}

double RingNoise(double x, int cells, int row) {
  const double floor = std::floor(x);
  const int cell = ((static_cast<int>(floor) % cells) + cells) % cells;
  return std::lerp(Lattice(cell, row), Lattice((cell + 1) % cells, row), Ease(x - floor));
}

double TornEdge(double t, int seed, double ragged, double stretch, bool endless) {
  t *= stretch / 256;
  const auto wave = [&](int cells, int row) {
    // With `endless` the waves close whenever `t * stretch` has grown by 256.
    return RingNoise(cells * t, endless ? cells : Side, seed + row) - 0.5;
  };
  return ragged * (1.7 * wave(9, 0) + 0.75 * wave(33, 64) + 0.34 * wave(123, 128));
}

// `low` and `high` must differ; with 2 and 4, 2.5 gives about 0.16.
double SmoothStep(double low, double high, double x) {
  return Ease(std::clamp((x - low) / (high - low), 0.0, 1.0));
}

}  // namespace sample
