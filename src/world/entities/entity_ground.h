#pragma once

#include <cmath>
#include <string_view>

#include "engine/core/geometry.h"

namespace world {

// What entities ask of the world that they stand in.
class EntityGround {
 public:
  virtual ~EntityGround() = default;
  virtual bool IsDungeon() const = 0;
  virtual engine::Vec3 RegionOrigin(int column, int row) const = 0;
  // The floor that fits the point's height: ground, bridge or upper storey. Not a number where
  // nothing is loaded.
  virtual float FloorAt(engine::Vec3 point) const = 0;
  virtual engine::Vec3 GroundNormal(engine::Vec3 point) const = 0;
  virtual std::string_view GroundKindAt(engine::Vec3) const { return {}; }  // "SAND"
  // The land alone, whatever stands on it; not a number where nothing is loaded.
  virtual float TerrainHeightAt(float, float) const { return NAN; }
  virtual bool HasWaterAt(engine::Vec3) const { return false; }  // over the land
};

}  // namespace world
