#pragma once

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

enum class TornSide : std::uint8_t { Above, Below, Left, Right };

// Ink on paper for what lies on the picture without a window: chat, notices, quests. One side is
// torn, the one towards the middle of the screen; the edge stays inside `at`.
void DrawTornPaper(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, TornSide torn,
                   float alpha = 0.88f);

}  // namespace hud
