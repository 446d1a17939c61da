#pragma once

#include "hud/registry/hud_part.h"

namespace hud {

// One fixed part of the HUD: a frame, the minimap, a row of buttons. Its element of the layout says
// where it stands; the player may move and resize that.
class HudPanel : public HudPart {
 public:
  using HudPart::HudPart;

  // On every event. `at` is the element's usual place in screen pixels; where the player has put it
  // is in the matrix already. Answers what it covers, empty while nothing shows.
  virtual engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) = 0;
};

}  // namespace hud
