#pragma once

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace net {
struct CharacterStats;
}

namespace hud {

// The numbers behind the own character, below its frame. In frame units.
void DrawStatsPanel(engine::Gui& gui, const SkinPainter& skin, engine::Rect at,
                    const net::CharacterStats& stats);

}  // namespace hud
