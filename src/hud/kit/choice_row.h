#pragma once

#include <span>
#include <string_view>

#include "engine/gui/gui.h"

namespace hud {

// Two to four words beside each other, one of them chosen. True when another one was.
bool DrawChoice(engine::Gui& gui, engine::GuiId id, engine::Rect at,
                std::span<const std::string_view> choices, int& chosen);

}  // namespace hud
