#pragma once

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"
#include "login/panels/start_frame.h"

namespace login {

class GatewayRegions;

// A button in the upper bar of the login screen, with the region in use, and the list that it
// opens. Hidden where there is nothing to choose. Main thread only.
class RegionWindow {
 public:
  RegionWindow(const hud::SkinPainter& skin, GatewayRegions& regions)
      : skin_(skin), regions_(regions) {}

  bool Shown = false;
  void Draw(engine::Gui& gui, const StartArea& area);

 private:
  struct Mark;  // what stands behind a region's name
  Mark MarkOf(int index) const;
  void DrawList(engine::Gui& gui, const StartArea& area);

  const hud::SkinPainter& skin_;
  GatewayRegions& regions_;
  engine::Vec2 scroll_{0};
};

}  // namespace login
