#pragma once

#include "hud/hud_callbacks.h"
#include "hud/layout/hud_layout.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// "A", "M" and "P" beside the attack button: whom it looks for. Each is an element of the layout.
class TargetModesPanel final : public HudPanel {
 public:
  TargetModesPanel(const HudLayout& layout, const HudCallbacks& hud)
      : HudPanel("TargetModes"), layout_(layout), hud_(hud) {}

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  const HudLayout& layout_;
  const HudCallbacks& hud_;
};

}  // namespace hud
