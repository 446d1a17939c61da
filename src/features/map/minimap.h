#pragma once

#include <vector>

#include "hud/panels/minimap/minimap.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace hud {
class GameHud;
}

namespace features {

// Fills the minimap, joins it to the world map, and keeps its picture fresh. Owned by the app; main
// thread only.
class Minimap {
 public:
  static constexpr bool RunsInBackground = false;

  Minimap(hud::HudKit& kit, const engine::Clocks& time);

  void OnWorld(const world::Surroundings& around) { around_ = map_.Around = around; }
  void OnHud(hud::GameHud& hud);
  void Tick(double now);

 private:
  hud::HudKit& kit_;
  const engine::Clocks& time_;
  world::Surroundings around_;
  // What the map asks for in each frame: lists that keep their memory.
  std::vector<hud::MinimapMate> mates_;
  std::vector<engine::Vec2> questSigns_;
  hud::Minimap map_;
};

}  // namespace features
