#pragma once

#include "engine/gui/gui.h"
#include "hud/layout/hud_fade.h"

namespace hud {

// How much of a part of the HUD shows: it fades away while a window lies over it, and is deaf then.
// 0: there is nothing to draw, and nothing to hear.
inline float FadeUnderWindows(HudFade& shown, bool covered, const engine::Gui& gui) {
  constexpr double FadeTime = 0.15;
  shown.Turn(covered ? 0.0f : 1.0f, gui.RealTime(), FadeTime);
  return covered && !gui.Repainting() ? 0 : shown.At(gui.RealTime());
}

}  // namespace hud
