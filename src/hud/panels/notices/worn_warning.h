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
  explicit WornWarning(const SkinPainter& skin) : HudPanel("WornWarning"), skin_(skin) {}

  engine::Callback<const net::OwnCharacterState*()> Own;

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  const SkinPainter& skin_;
};

}  // namespace hud
