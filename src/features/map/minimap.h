#pragma once

#include "engine/core/handle.h"
#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace hud {
class GameHud;
}

namespace features {

// Hands the minimap to each new HUD, joins it to the world map, and keeps its picture fresh. Owned
// by the app; main thread only.
class Minimap {
 public:
  explicit Minimap(const engine::Clocks& time) : time_(time) {}

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld() { hud_ = nullptr; }

 private:
  const engine::Clocks& time_;
  world::Surroundings around_;
  engine::Handle<hud::GameHud> hud_;
};

}  // namespace features
