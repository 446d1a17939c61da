#pragma once

#include "engine/core/handle.h"

namespace gamedata {
struct ReferenceData;
}
namespace hud {
class GameHud;
}
namespace world {
class EntityManager;
class PlayerController;
}  // namespace world

namespace app {

class SessionOwner;

// What the registry asks of the own character and tells it. Safe to be called once he is gone.
void JoinOwnCharacter(world::EntityManager& registry,
                      const engine::Handle<world::PlayerController>& player,
                      const SessionOwner& owner);

// A state or a buff holds him in his place.
bool IsRooted(const world::EntityManager& registry, const hud::GameHud* hud,
              const gamedata::ReferenceData* data);

}  // namespace app
