#pragma once

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/panels/hud_panel.h"

namespace net {
struct OwnCharacterState;
}

namespace hud {

// The parts of the costume that the own character wears, below its buffs; nothing without one, nor
// where many buffs need the room.
class AvatarStrip final : public HudPanel {
 public:
  explicit AvatarStrip(HudKit& kit) : HudPanel("AvatarStrip", kit) {}

  engine::Callback<engine::Rect()> BuffsAt{*this, "BuffsAt"};  // in screen pixels

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
};

}  // namespace hud
