#pragma once

#include <span>

#include "sample/files/game_files.h"
#include "sample/files/world/placements.h"

namespace sample {

// The ground of every region of a land, with what stands there.
GameFiles RegionFiles(const LandGrid& grid, std::span<const Placement> things);

}  // namespace sample
