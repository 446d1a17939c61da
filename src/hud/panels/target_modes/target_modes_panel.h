#pragma once

#include "hud/hud_callbacks.h"
#include "hud/layout/hud_layout.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// "A", "M" and "P" beside the attack button: whom it looks for. Each is an element of the layout.
class TargetModesPanel final : public HudPanel {
 public:
  explicit TargetModesPanel(HudKit& kit) : HudPanel("TargetModes", kit) {}

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
};

}  // namespace hud
