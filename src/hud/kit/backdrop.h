#pragma once

#include <string_view>

#include "engine/gui/gui.h"

namespace hud {

// The loading picture in the light of an hour of the day, 0 to 23; a path without ".ddj".
std::string_view LoadingPictureOf(int hour);

// Fills a rectangle with a picture that is never stretched: what doesn't fit is cut off. `middle`
// is the point of the picture that stays in view, from 0 to 1, from its upper left corner.
void DrawBackdrop(engine::Gui& gui, const engine::Handle<engine::Texture>& picture, engine::Rect at,
                  engine::Vec2 middle = {0.5f, 0.5f});

}  // namespace hud
