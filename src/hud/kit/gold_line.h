#pragma once

#include <cstdint>

#include "engine/gui/gui.h"

namespace hud {

class SkinPainter;

// A coin, and how much there is of it.
void DrawGold(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, std::uint64_t amount);

}  // namespace hud
