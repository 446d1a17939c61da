#pragma once

#include <cstdint>

namespace sample {

// The same numbers on every machine.
class Random {
 public:
  explicit Random(std::uint32_t seed) : state_(seed) {}
  double Next();  // from 0, below 1
  double Between(double low, double high) { return low + (high - low) * Next(); }
  bool Chance(double share) { return Next() < share; }
  int Below(int count) { return static_cast<int>(Next() * count); }

 private:
  std::uint32_t state_;
};

// Smooth, 0 to 1.
double Noise(double x, double y);
double Clouds(double x, double y, int layers = 4);
// Smooth along a line that closes after `cells`; `row` picks one of many such lines.
double RingNoise(double x, int cells, int row);

// How far paper reaches beyond its straight edge, `t` units from the start. An endless edge closes
// after 256 units when `stretch` is 1.
double TornEdge(double t, int seed, double ragged, double stretch = 1, bool endless = false);

double SmoothStep(double low, double high, double x);

}  // namespace sample
