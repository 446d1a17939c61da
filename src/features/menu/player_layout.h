#pragma once

#include "hud/layout/layout_profile.h"

namespace engine {
class Clocks;
class Preferences;
}  // namespace engine
namespace hud {
class GameHud;
}

namespace features {

// Keeps the player's layouts of the HUD, and gives it the one that he has chosen. Owned by the app;
// main thread only.
class PlayerLayout {
 public:
  PlayerLayout(engine::Preferences& stored, const engine::Clocks& time)
      : stored_(stored), time_(time) {}

  void OnHud(hud::GameHud& hud);

 private:
  hud::LayoutDocument Read() const;
  void Store(const hud::LayoutProfile& profile);

  engine::Preferences& stored_;
  const engine::Clocks& time_;
};

}  // namespace features
