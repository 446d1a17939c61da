#pragma once

#include <functional>
#include <optional>

#include "engine/core/geometry.h"
#include "world/player/surroundings.h"

namespace net {
struct OwnCharacterState;
struct PartyMember;
struct Place;
}  // namespace net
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

// Of the own party, with the place of each, however far away he is. The own character isn't told.
void EachMate(const world::Surroundings& around, const net::OwnCharacterState& own,
              const std::function<void(const net::PartyMember& mate, engine::Vec2 at)>& tell);

}  // namespace features
