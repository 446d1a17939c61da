#pragma once

#include "engine/core/handle.h"

namespace world {

class EntityManager;
class PlayerController;
class WorldTerrain;

// What an open world has for whoever acts in it. The land and the own character read as none once
// it has been left; the registry of all others stays, and is empty then.
struct Surroundings {
  engine::Handle<WorldTerrain> World;
  engine::Handle<PlayerController> Player;
  engine::Handle<EntityManager> Entities;
};

}  // namespace world
