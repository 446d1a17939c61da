#pragma once

#include <functional>

#include "engine/core/component.h"
#include "hud/kit/skin_painter.h"

namespace app {

class WorldEntry;

// The way out of the world. Lives on the app's object.
class WorldMenu : public engine::Component {
 public:
  WorldMenu(gamedata::GameDataContext& data, const WorldEntry& entry)
      : skin_(data), entry_(entry) {}

  std::function<void()> Logout;

  void OnGui(engine::Gui& gui) override;

 private:
  hud::SkinPainter skin_;
  const WorldEntry& entry_;
};

}  // namespace app
