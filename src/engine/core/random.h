#pragma once

#include <cstdint>

namespace engine {

// Dice for play, not for secrets. The same seed gives the same numbers on every system. The engine
// owns the shared one; tests and recordings seed it. Main thread only.
class Random {
 public:
  explicit Random(std::uint64_t seed) { Seed(seed); }
  void Seed(std::uint64_t seed) { state_ = seed; }

  std::uint64_t Next() {  // "splitmix64"
    std::uint64_t bits = state_ += 0x9E3779B97F4A7C15u;
    bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9u;
    bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EBu;
    return bits ^ (bits >> 31);
  }
  // From `from` on, always below `to`; `from` when there is nothing between them.
  int Integer(int from, int to) {
    if (to <= from) return from;
    const auto span = static_cast<std::uint64_t>(static_cast<std::int64_t>(to) - from);
    return static_cast<int>(from + static_cast<std::int64_t>(((Next() >> 32) * span) >> 32));
  }
  float Float(float from = 0, float to = 1) {
    const double share = static_cast<double>(Next() >> 11) * 0x1p-53;  // below 1
    return static_cast<float>(from + (static_cast<double>(to) - from) * share);
  }

 private:
  std::uint64_t state_ = 0;
};

}  // namespace engine
