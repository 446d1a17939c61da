#pragma once

#include <vector>

#include "sample/files/world/land_grid.h"

namespace sample {

// Something that stands in a land.
struct Placement {
  std::uint32_t ObjectId = 0;
  double X = 0, Z = 0;
  float Height = 0;   // of its foot
  float Heading = 0;  // radians
  float Scale = 1;
};

std::vector<Placement> ThingsInVale(const LandGrid& grid);
std::vector<Placement> ThingsInCourt(const LandGrid& grid);

}  // namespace sample
