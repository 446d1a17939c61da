#pragma once

#include <algorithm>

#include "engine/gui/gui.h"
#include "hud/kit/colors.h"

namespace hud {

// Something new waits behind a button: a dot on its upper right.
inline void DrawNewMark(engine::Gui& gui, engine::Rect button) {
  const float side = std::min(button.width, button.height) * 0.26f;
  gui.Box({button.Right() - side, button.y, side, side}, {.Fill = ColorOf(Dye::Madder),
                                                          .Line = ink::Linen,
                                                          .LineWidth = side * 0.12f,
                                                          .Radius = side / 2});
}

}  // namespace hud
