#pragma once

#include <optional>

#include "engine/core/shapes.h"

namespace world {

class WorldTerrain;

// Where a ray from the camera meets what one can stand on: terrain, a bridge, a floor. None in the
// sky.
std::optional<engine::Vec3> PickGround(const WorldTerrain& world, const engine::Ray& ray);

}  // namespace world
