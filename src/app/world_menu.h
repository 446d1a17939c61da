#pragma once

#include <functional>

#include "engine/core/component.h"
#include "hud/kit/skin_painter.h"

namespace app {

class SessionOwner;
class WorldEntry;
class WorldOwner;

// The way out of a world, and a line about the own character. Lives on the app's object.
class WorldMenu : public engine::Component {
 public:
  WorldMenu(gamedata::GameDataContext& data, const WorldEntry& entry, const SessionOwner& session,
            WorldOwner& worlds)
      : skin_(data), entry_(entry), session_(session), worlds_(worlds) {}

  std::function<void()> Logout;

  void OnGui(engine::Gui& gui) override { DrawCharacterViewHeader(gui); }

 private:
  void DrawCharacterViewHeader(engine::Gui& gui);

  hud::SkinPainter skin_;
  const WorldEntry& entry_;
  const SessionOwner& session_;
  WorldOwner& worlds_;
};

}  // namespace app
