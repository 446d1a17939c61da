#pragma once

#include <map>
#include <optional>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/picture.h"
#include "world/terrain/terrain_region.h"

namespace engine {
class PointLight;
}

namespace render {

// What lamps throw on the ground, as one small picture for each region: so their light ends softly,
// however many stand together. Main thread only.
class GroundLamps {
 public:
  void Add(const engine::PointLight& lamp);
  void RegionCame(const world::TerrainRegion& region);
  // With the lamps that stand in it.
  void RegionLeft(world::RegionPlace place);
  // The picture, when lamps have come or gone since the last call; empty where no lamp reaches.
  std::optional<engine::Picture> Repaint(world::RegionPlace place);
  void Restore();  // all pictures are lost

 private:
  struct Lamp {
    engine::Vec3 Place;
    float Range;
    engine::Vec3 Light;
  };
  struct Region {
    world::TerrainRegion Of;
    bool Stale = true;
  };
  static bool Reaches(const Lamp& lamp, const Region& region);
  engine::Picture Paint(const Region& region) const;

  std::vector<Lamp> lamps_;
  std::map<world::RegionPlace, Region> regions_;
};

}  // namespace render
