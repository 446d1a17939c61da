#pragma once

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/panels/hud_panel.h"

namespace net {
struct OwnCharacterState;
}

namespace hud {

// Worn things that are broken or about to break, one below the other beside the target window.
class WornWarning final : public HudPanel {
 public:
  explicit WornWarning(HudKit& kit) : HudPanel("WornWarning", kit) {}

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
};

}  // namespace hud
