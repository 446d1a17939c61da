#pragma once

#include "sample/files/paint/canvas.h"

namespace sample {

Canvas PlantPicture();  // its parts: `plants` in town_paint.h

}  // namespace sample
