#pragma once

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/panels/hud_panel.h"

namespace net {
struct OwnCharacterState;
}

namespace hud {

// The parts of the costume that the own character wears, below its buffs; nothing without one.
class AvatarStrip final : public HudPanel {
 public:
  explicit AvatarStrip(HudKit& kit) : HudPanel("AvatarStrip", kit) {}

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
};

}  // namespace hud
