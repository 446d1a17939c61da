#pragma once

#include <string_view>

#include "engine/gui/gui.h"

namespace hud {

// Only the box with its mark.
void DrawTickBox(engine::Gui& gui, engine::Rect box, bool on, bool lit);

// A box with its text beside it; the whole row hears the finger. Answers whether it is on now.
bool DrawCheckBox(engine::Gui& gui, engine::GuiId id, engine::Rect at, bool on,
                  std::string_view text, float textSize = 17);

}  // namespace hud
