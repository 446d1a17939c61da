#pragma once

#include <functional>

#include "engine/core/geometry.h"

namespace engine {
class Gui;
}

namespace hud {

class GameHud;

// Whether somebody of the town, near enough for a talk, is seen in a part of the screen, or his
// name. At a repaint.
std::function<bool(const engine::Gui& gui, engine::Rect part)> FindsTownsfolk(GameHud& hud);

}  // namespace hud
