#pragma once

#include <functional>

#include "engine/gui/gui.h"
#include "hud/layout/hud_fade.h"

namespace hud {

// A part of the HUD that grows faint while somebody stands behind it whom the player may look for.
// It is still heard.
class SightFade {
 public:
  // Asked at a repaint, about a part of the screen. Unfilled: nobody does.
  std::function<bool(const engine::Gui& gui, engine::Rect part)> HidesSomebody;

  float Of(const engine::Gui& gui, engine::Rect part) {
    constexpr float Faint = 0.35f;
    constexpr double FadeTime = 0.3;
    if (HidesSomebody && gui.Repainting())
      solid_.Turn(HidesSomebody(gui, part) ? Faint : 1, gui.RealTime(), FadeTime);
    return solid_.At(gui.RealTime());
  }

 private:
  HudFade solid_ = SteadyHudFade(1);
};

}  // namespace hud
