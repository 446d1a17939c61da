#pragma once

#include "world/terrain/walking_cells.h"

namespace world {

// Whoever stands at that height meets this wall: he neither steps over it nor walks below it.
inline bool StopsAt(const WalkingCells::Wall& wall, float height) {
  constexpr float Knee = 2, Head = 12;
  return wall.High > height + Knee && wall.Low < height + Head;
}

}  // namespace world
