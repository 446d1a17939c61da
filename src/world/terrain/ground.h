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
  // What a question about a height needs of a region, side by side.
  struct Sheet {
    float Left = 0, Near = 0;  // its corner
    const float* Heights = nullptr;
    const std::uint8_t* Flags = nullptr;  // none without holes
    const gamedata::RegionFile* File = nullptr;
  };
  static Sheet SheetOf(const TerrainRegion& region);
  const Sheet* At(float x, float z) const;  // null: no ground there

  MapFrame frame_;
  std::vector<TerrainRegion> regions_;
  std::vector<Sheet> sheets_;  // of the regions, in the same order
  mutable Sheet last_;         // the one asked last
};

}  // namespace world
