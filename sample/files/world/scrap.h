#pragma once

#include "sample/files/paint/noise.h"
#include "sample/files/paint/outline.h"

namespace sample {

// A torn piece of paper with so many corners; `flat` is its height to its width.
Outline Scrap(Random& random, Point at, double radius, int corners, double flat = 1);

}  // namespace sample
