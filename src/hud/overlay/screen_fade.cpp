/*
 * Fills the screen with black at the given strength when repainting, and does nothing while Alpha
 * is 0 or less.
 */
#include "hud/overlay/screen_fade.h"

#include <algorithm>

#include "engine/gui/gui.h"

namespace hud {

void ScreenFade::OnGui(engine::Gui& gui) {
  constexpr int InFront = -1000;
  if (Alpha <= 0 || !gui.Repainting()) return;
  const auto front = gui.Depth(InFront);
  const auto pixels = gui.Pixels();
  const engine::Vec2 screen = gui.ScreenSize();
  gui.Fill({0, 0, screen.x, screen.y}, {0, 0, 0, std::min(Alpha, 1.0f)});
}

}  // namespace hud
