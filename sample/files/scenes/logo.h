#pragma once

#include "sample/files/paint/canvas.h"

namespace sample {

// The name of the game, cut from paper and torn once; its O is the sun. `height` is that of the
// letters; they are 7.2 times as wide.
void DrawLogo(Canvas& canvas, Point middle, double height);

}  // namespace sample
