#pragma once

#include "engine/graphics/picture.h"

namespace gallery {

// Four things beside each other, 64 pixels each.
engine::Picture PaintThings();
inline constexpr int Things = 4;
// A frame to be stretched: its borders are 12 pixels.
engine::Picture PaintFrame();
// A ground that tiles.
engine::Picture PaintWeave();

}  // namespace gallery
