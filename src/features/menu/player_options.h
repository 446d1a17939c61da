#pragma once

#include "hud/windows/options/options_window.h"

namespace engine {
class PhoneLayer;
class Preferences;
}  // namespace engine
namespace options {
class OptionsStore;
}

namespace features {

// Makes what the player applies in the options window count. Owned by the app.
class PlayerOptions {
 public:
  PlayerOptions(hud::HudKit& kit, options::OptionsStore& store, engine::Preferences& stored,
                const engine::PhoneLayer& phone);

 private:
  options::OptionsStore& options_;
  engine::Preferences& stored_;
  hud::OptionsWindow window_;
};

}  // namespace features
