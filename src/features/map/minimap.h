#pragma once

#include "engine/core/handle.h"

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

  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnLeaveWorld() { hud_ = nullptr; }

 private:
  const engine::Clocks& time_;
  engine::Handle<hud::GameHud> hud_;
};

}  // namespace features
