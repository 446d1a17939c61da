#pragma once

#include "engine/gui/gui.h"

namespace hud {

constexpr float PageTurnerHeight = 44;

// "◀ 2 / 7 ▶". Pages count from 1; true when another one was chosen.
bool DrawPageTurner(engine::Gui& gui, engine::GuiId id, engine::Rect at, int& page, int pages);

}  // namespace hud
