#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/texture.h"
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
  // Painted anew when lamps have come; none where no lamp reaches.
  engine::Handle<engine::Texture> PictureOf(world::RegionPlace place);

 private:
  struct Lamp {
    engine::Vec3 Place;
    float Range;
    engine::Vec3 Light;
  };
  struct Region {
    world::TerrainRegion Of;
    std::unique_ptr<engine::Texture> Picture;
    bool Stale = true;
  };
  static bool Reaches(const Lamp& lamp, const Region& region);
  void Paint(Region& region) const;

  std::vector<Lamp> lamps_;
  std::map<world::RegionPlace, Region> regions_;
};

}  // namespace render
