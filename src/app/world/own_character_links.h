#pragma once

#include "engine/core/handle.h"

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

}  // namespace app
