#pragma once

#include <optional>
#include <string_view>

#include "engine/core/shapes.h"

namespace world {

class WorldTerrain;

struct GroundPick {
  engine::Vec3 Point{0};
  std::string_view Surface;  // "water"
};

// Where a ray from the camera meets what one can stand on: terrain, a bridge, a floor. None in the
// sky.
std::optional<GroundPick> PickGroundCell(const WorldTerrain& world, const engine::Ray& ray);
// Where it dips into water, at most so far away.
std::optional<engine::Vec3> PickWater(const WorldTerrain& world, const engine::Ray& ray,
                                      float farthest);
// The nearer of both.
std::optional<GroundPick> PickGroundOrWater(const WorldTerrain& world, const engine::Ray& ray);

}  // namespace world
