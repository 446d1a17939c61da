#pragma once

#include "engine/graphics/picture.h"

// Pictures of sky and water that come with the client. Any thread.
namespace render {

// Torn strips that repeat from left to right; red is 1 at their pale upper edge and less below.
// The lowest row hangs at the horizon.
engine::Picture CloudPicture(int width, int height);
// A disc in a thin ring. `lit` is the share of the moon that shines, below 0 on its other side; 1
// is a full one, or the sun.
engine::Picture DiscPicture(int size, float lit);
// Slopes of waves in red and green, scraps for foam in blue and for glints in alpha; repeats.
engine::Picture WavePicture(int size);

}  // namespace render
