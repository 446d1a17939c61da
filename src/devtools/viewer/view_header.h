#pragma once

#include "engine/core/component.h"
#include "hud/kit/skin_painter.h"

namespace app {
class WorldOwner;
}

namespace devtools {

// The way back out of a mere view of the world, in which nobody plays. Lives on the app's object.
class ViewHeader : public engine::Component {
 public:
  ViewHeader(gamedata::GameDataContext& data, app::WorldOwner& worlds)
      : skin_(data), worlds_(worlds) {}

  void OnGui(engine::Gui& gui) override { DrawCharacterViewHeader(gui); }

 private:
  void DrawCharacterViewHeader(engine::Gui& gui);

  hud::SkinPainter skin_;
  app::WorldOwner& worlds_;
};

}  // namespace devtools
