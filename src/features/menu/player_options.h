#pragma once

namespace engine {
class PhoneLayer;
class Preferences;
}  // namespace engine
namespace hud {
class GameHud;
}
namespace options {
class OptionsStore;
}

namespace features {

// Hands the options window to each new HUD, and makes what the player applies there count. Owned by
// the app.
class PlayerOptions {
 public:
  PlayerOptions(options::OptionsStore& store, engine::Preferences& stored,
                const engine::PhoneLayer& phone)
      : store_(store), stored_(stored), phone_(phone) {}

  void OnHud(hud::GameHud& hud);

 private:
  options::OptionsStore& store_;
  engine::Preferences& stored_;
  const engine::PhoneLayer& phone_;
};

}  // namespace features
