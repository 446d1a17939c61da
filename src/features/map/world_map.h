#pragma once

#include "hud/windows/map/world_map_window.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}

namespace features {

// Puts the own character, everybody in view and where quests lead on the map of the land. Owned by the app.
class WorldMap {
 public:
  explicit WorldMap(hud::HudKit& kit);

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);

 private:
  world::Surroundings around_;
  hud::GameHud* hud_ = nullptr;
  hud::WorldMapWindow window_;
};

}  // namespace features
