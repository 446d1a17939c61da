#pragma once

#include "hud/layout/layout_profile.h"

namespace engine {
class Preferences;
}
namespace hud {
class GameHud;
}

namespace features {

// Keeps the player's layouts of the HUD, and gives it the one that he has chosen. Owned by the app;
// main thread only.
class PlayerLayout {
 public:
  explicit PlayerLayout(engine::Preferences& stored) : stored_(stored) {}

  void OnHud(hud::GameHud& hud);

 private:
  hud::LayoutDocument Read() const;
  void Store(const hud::LayoutProfile& profile);

  engine::Preferences& stored_;
};

}  // namespace features
