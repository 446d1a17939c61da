#pragma once

#include <functional>
#include <span>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

struct ColumnButton {
  std::string_view Word;  // in English
  bool On = true;
  std::function<void()> Act;
};

// Buttons below each other at the side of a list, the first one in the dye of the window. What is
// pressed acts once all are drawn. They are as high as if there were at least `places`, so that
// those of several pages look alike.
void DrawButtonColumn(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, Dye dye,
                      std::span<const ColumnButton> buttons, std::size_t places = 0);

}  // namespace hud
