#pragma once

#include <optional>
#include <string>
#include <vector>

#include "world/terrain/terrain_region.h"

namespace world {

// Heights, kinds and water of the regions that are loaded, without the objects on them. Points are
// those of the world. Main thread only.
class Ground {
 public:
  explicit Ground(MapFrame frame) : frame_(frame) {}

  const MapFrame& Frame() const { return frame_; }
  void Add(TerrainRegion region);
  void Drop(RegionPlace place);
  const TerrainRegion* Find(RegionPlace place) const;  // none: not there, or nothing known of it
  const std::vector<TerrainRegion>& Regions() const { return regions_; }

  // Not a number where there is none: no region, or a hole.
  float HeightAt(float x, float z) const;
  engine::Vec3 NormalAt(float x, float z) const;  // upwards where there is no ground
  bool BlockedAt(float x, float z) const;
  std::optional<std::uint16_t> TileAt(float x, float z) const;  // of the nearest point
  std::optional<float> WaterAt(float x, float z) const;

 private:
  struct Spot {
    const gamedata::RegionFile* File = nullptr;
    float X = 0, Z = 0;  // in cells of the region
  };
  Spot At(float x, float z) const;

  MapFrame frame_;
  std::vector<TerrainRegion> regions_;
  mutable std::size_t last_ = 0;  // the one asked last
};

}  // namespace world
