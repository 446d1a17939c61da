#pragma once

#include "sample/files/models/shape.h"

namespace sample {

// Things to hold: upright, their front towards -z, the hand at `hand`.
void AddBlade(Shape& shape, Vec3 hand, float length = 10, float wide = 0.55f);
void AddPole(Shape& shape, Vec3 hand);

}  // namespace sample
