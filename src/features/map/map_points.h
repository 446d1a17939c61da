#pragma once

#include <optional>

#include "engine/core/geometry.h"
#include "world/player/surroundings.h"

namespace net {
struct Place;
}
namespace world {
struct EntityRecord;
class WorldTerrain;
}  // namespace world

// Places that the server tells, as players read them on maps.
namespace features {

// None in another place than the loaded one.
std::optional<engine::Vec2> PointOf(const world::WorldTerrain& world, const net::Place& place);
// Whoever is in view (else null) walks on between the server's reports.
std::optional<engine::Vec2> PointOf(const world::Surroundings& around,
                                    const world::EntityRecord* inView, const net::Place& reported);

}  // namespace features
