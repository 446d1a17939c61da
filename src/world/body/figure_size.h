#pragma once

#include <cstdint>

#include "engine/core/geometry.h"

namespace world {

// How broad and tall a player has chosen to be: half a byte each, the breadth above.
inline engine::Vec3 FigureSize(std::uint8_t choice) {
  constexpr float Sizes[] = {0.94f, 0.97f, 1, 1.03f, 1.06f};
  const auto size = [&](int step) { return step < 5 ? Sizes[step] : 1; };
  const float breadth = size(choice >> 4);
  return {breadth, size(choice & 0xF), breadth};
}

}  // namespace world
