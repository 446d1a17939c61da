#pragma once

#include <string_view>

#include "engine/gui/gui.h"

namespace hud {

enum class BarKind : std::uint8_t { Health, Mana, Experience, Work };

// A gauge with its text in the middle, outlined; `share` from 0 to 1.
void DrawBar(engine::Gui& gui, engine::Rect at, BarKind kind, float share,
             std::string_view text = {}, float textSize = 13);

}  // namespace hud
