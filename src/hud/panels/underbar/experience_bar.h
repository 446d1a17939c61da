#pragma once

#include "hud/hud_values.h"
#include "hud/kit/skin_painter.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// How far the level has come, along the lower edge of the screen.
class ExperienceBar final : public HudPanel {
 public:
  explicit ExperienceBar(HudKit& kit) : HudPanel("Underbar", kit) {}

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
};

}  // namespace hud
