#pragma once

#include "hud/panels/target_modes/target_modes_panel.h"

namespace engine {
class Preferences;
}
namespace gamedata {
class GameDataContext;
}

namespace features {

// Whom the attack button looks for: 0 enemy players, else monsters; 1 monsters; 2 enemy players.
// Kept over a restart. Owned by the app; main thread only.
class TargetMode {
 public:
  TargetMode(hud::HudKit& kit, const gamedata::GameDataContext& data, engine::Preferences& stored);

  int Now() const;
  void Set(int mode);  // after the last one comes the first

 private:
  const gamedata::GameDataContext& data_;
  engine::Preferences& stored_;
  hud::TargetModesPanel panel_;
};

}  // namespace features
