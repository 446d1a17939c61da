#pragma once

#include <map>
#include <string>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"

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
}
namespace render {
class SoundPlayer;
}
namespace world {
class PlayerController;
struct ViewState;
}  // namespace world

namespace app {

class LaunchSwitches;
class SessionOwner;
class WorldOwner;

// Makes the game's interface anew for each world that a character enters, and lets every feature
// fill it. Owned by the app; main thread only.
class WorldHud {
 public:
  struct Services {
    engine::Scene& Objects;
    features::FeatureTable& Features;
    LaunchSwitches& Switches;
    gamedata::GameDataContext& Data;
    SessionOwner& Session;
    WorldOwner& Worlds;
    render::SoundPlayer& Sounds;
    const world::ViewState& View;
  };
  explicit WorldHud(const Services& services) : services_(services) {}

  void AssembleWorldHud(world::PlayerController& player);
  void OnLeaveWorld();

  hud::GameHud* Hud() const;  // none outside the world

  bool LogsWindows = false;

 private:
  void ReportGaps(hud::GameHud& hud) const;

  Services services_;
  engine::Handle<hud::GameHud> hud_;
  std::map<std::string, engine::Vec2, std::less<>> windowPlaces_;  // as the player left them
};

}  // namespace app
