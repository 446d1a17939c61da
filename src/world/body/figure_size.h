#pragma once

#include <cstdint>

#include "engine/core/geometry.h"

namespace world {

// How broad and tall a player has chosen to be: half a byte each, the breadth above. Who is taller
// is also larger all round.
inline engine::Vec3 FigureSize(std::uint8_t choice) {
  constexpr float Sizes[] = {0.94f, 0.97f, 1, 1.03f, 1.06f};
  const auto size = [&](int step) { return step < 5 ? Sizes[step] : 1; };
  const float height = size(choice & 0xF), breadth = size(choice >> 4) * height;
  return {breadth, height, breadth};
}

}  // namespace world
