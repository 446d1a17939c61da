#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "world/terrain/object_shapes.h"
#include "world/terrain/terrain_region.h"
#include "world/terrain/walking_cells.h"

namespace world {

// An object of the map before it stands in the scene.
struct StandingObject {
  std::uint32_t Id = 0;  // in the list of objects
  engine::Vec3 Position{0};
  engine::Quat Rotation{1, 0, 0, 0};
  float Scale = 1;
  int Room = -1;
  std::shared_ptr<const engine::TriangleTree> Shape;  // none: rays go through it

  engine::Mat4 Place() const;
};
StandingObject Stand(const gamedata::PlacedModel& model, engine::Vec3 origin, float yawSign);

// All that a worker can make of a region.
struct RegionParts {
  TerrainRegion Region;  // without ground when it's missing or damaged
  WalkingCells Cells;
  std::vector<StandingObject> Objects;
  std::string Problem;
  double Seconds = 0;  // that it took
};

// What regions are read from, and how. Any thread.
struct RegionSource {
  std::shared_ptr<const gamedata::GameSnapshot> Files;
  std::shared_ptr<ObjectShapes> Shapes;
  MapFrame Frame;
  float YawSign = -1;

  // From files that have a map.
  static RegionSource Of(std::shared_ptr<const gamedata::GameSnapshot> files, MapFrame frame,
                         float yawSign);
  RegionParts Read(RegionPlace place) const;
};

}  // namespace world
