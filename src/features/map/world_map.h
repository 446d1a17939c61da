#pragma once

#include "hud/windows/map/world_map_window.h"
#include "world/player/surroundings.h"

namespace hud {
class GameHud;
}
namespace net {
struct OwnCharacterState;
}

namespace features {

// Puts the own character, his party, everybody in view and where quests lead on the map of the
// land. Owned by the app.
class WorldMap {
 public:
  explicit WorldMap(hud::HudKit& kit);

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);

 private:
  void AddQuestSigns(const net::OwnCharacterState& own, std::vector<hud::MapMark>& marks);

  hud::HudKit& kit_;
  world::Surroundings around_;
  hud::WorldMapWindow window_;
};

}  // namespace features
