#pragma once

#include "engine/core/component.h"
#include "hud/kit/skin_painter.h"

namespace app {
class SessionOwner;
class WorldOwner;
}  // namespace app
namespace login {
class LoginFlow;
}
namespace world {
struct PoseSettings;
}

namespace devtools {

// Who stands in a world that is looked at through a free camera, and the way out of it: the panels
// of the interface are left out there. Lives on the app's object.
class ViewHeader : public engine::Component {
 public:
  struct Services {
    gamedata::GameDataContext& Data;
    const app::WorldOwner& Worlds;
    const app::SessionOwner& Session;
    const world::PoseSettings& Pose;
    login::LoginFlow& Login;
  };
  explicit ViewHeader(const Services& services) : services_(services), skin_(services.Data) {}

  void OnGui(engine::Gui& gui) override { DrawCharacterViewHeader(gui); }

 private:
  void DrawCharacterViewHeader(engine::Gui& gui);

  Services services_;
  hud::SkinPainter skin_;
};

}  // namespace devtools
