#pragma once

namespace engine {
class Scene;
}
namespace features {
class FeatureTable;
}
namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
class HudKit;
}  // namespace hud
namespace world {
struct Surroundings;
struct ViewState;
}  // namespace world

namespace app {

class LaunchSwitches;

// The game's interface: made before the features, which refer to it, filled by them once, and shown
// in each world that a character enters. Owned by the app; main thread only.
class WorldHud {
 public:
  static constexpr bool RunsInBackground = false;

  struct Services {
    engine::Scene& Objects;
    features::FeatureTable& Features;
    LaunchSwitches& Switches;
    gamedata::GameDataContext& Data;
    world::ViewState& View;
  };
  explicit WorldHud(const Services& services);

  void FillHud();  // once all features stand
  void AssembleWorldHud(const world::Surroundings& around);
  void Tick();
  void OnOtherCharacter();
  void OnLeaveWorld();

  hud::HudKit& Kit() const;
  hud::GameHud* Hud() const;  // none outside the world

 private:
  Services services_;
  hud::GameHud& hud_;
  bool shows_ = false;
};

}  // namespace app
