#pragma once

#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}

namespace features {

// Hands the world map to each new HUD and puts the own character and everybody in view on it. Owned
// by the app.
class WorldMap {
 public:
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);

 private:
  world::Surroundings around_;
};

}  // namespace features
