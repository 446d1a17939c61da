#pragma once

#include <memory>

#include "gamedata/formats/region_file.h"
#include "world/terrain/region_place.h"

namespace world {

// One region whose ground is there. Never changes; whoever draws it may keep `Ground`, on any
// thread.
struct TerrainRegion {
  RegionPlace Place;
  engine::Vec3 Origin{0};  // of its corner, in the world
  std::shared_ptr<const gamedata::RegionFile> Ground;
};

}  // namespace world
