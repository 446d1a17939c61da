#pragma once

#include <cstdint>

#include "world/entities/entity_scope.h"

namespace engine {
class Camera;
}

namespace world {

// Who is under a finger, forgiving a near miss: whoever's body was hit, the nearest to the camera
// first, else the one that was missed by the least. Who taps a mount means its rider. Points are
// pixels from the lower left corner. `own`: also the own character, when nobody else is there. 0:
// nobody.
std::uint32_t PickEntityAtScreenPoint(const EntityScope& scope, const engine::Camera& camera,
                                      engine::Vec2 point, bool own);

}  // namespace world
