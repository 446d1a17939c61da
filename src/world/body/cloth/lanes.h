#pragma once

#include "engine/core/geometry.h"

namespace world {

// Four numbers that are reckoned with at once; the last one of a place is 0.
using Lanes = float __attribute__((vector_size(16)));

inline Lanes ToLanes(engine::Vec3 from, float last = 0) {
  return Lanes{from.x, from.y, from.z, last};
}
inline Lanes ToLanes(engine::Vec4 from) {
  return Lanes{from.x, from.y, from.z, from.w};
}

// Whether one of the answers of a comparison is yes.
inline bool AnyOf(int __attribute__((vector_size(16))) answers) {
  using Halves = long long __attribute__((vector_size(16)));
  const auto halves = reinterpret_cast<Halves>(answers);
  return (halves[0] | halves[1]) != 0;
}

template <int Lane>
Lanes Spread(Lanes from) {
  return __builtin_shufflevector(from, from, Lane, Lane, Lane, Lane);
}

// The sums of each, one beside the other.
inline Lanes SumsOf(Lanes a, Lanes b, Lanes c, Lanes d) {
  const Lanes ab =
      __builtin_shufflevector(a, b, 0, 4, 1, 5) + __builtin_shufflevector(a, b, 2, 6, 3, 7);
  const Lanes cd =
      __builtin_shufflevector(c, d, 0, 4, 1, 5) + __builtin_shufflevector(c, d, 2, 6, 3, 7);
  return __builtin_shufflevector(ab, cd, 0, 1, 4, 5) + __builtin_shufflevector(ab, cd, 2, 3, 6, 7);
}

}  // namespace world
