#pragma once

#include "engine/gui/gui.h"

namespace hud {

// The dark disc of a button for thumbs; lit: it is on, or chosen.
void DrawTouchDisc(engine::Gui& gui, engine::Rect at, bool lit = false);
// The same with a letter or a number.
void DrawTouchLetter(engine::Gui& gui, engine::Rect at, std::string_view letter, bool lit = false);

// What has to wait, over its icon: dark from the top, with the seconds that are left.
void DrawWait(engine::Gui& gui, engine::Rect at, double left, double total, bool round);
// The moment in which it is ready; `progress` from 0 to 1.
void DrawReadyFlash(engine::Gui& gui, engine::Rect at, float progress, bool round);

}  // namespace hud
