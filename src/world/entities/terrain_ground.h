/*
 * Passes the questions of entities about the ground on to the loaded world through a handle, which
 * each method tests first because the world may be gone by then. Without it the answers are
 * neutral: no dungeon, no water, a zero origin, a normal pointing straight up, no kind and NaN for
 * heights.
 */
#pragma once

#include <cmath>

#include "engine/core/handle.h"
#include "world/entities/entity_ground.h"
#include "world/terrain/world_terrain.h"

namespace world {

// The loaded world, as entities ask for it. Reads as unloaded once that is gone.
class TerrainGround final : public EntityGround {
 public:
  explicit TerrainGround(WorldTerrain& world) : world_(world) {}

  bool IsDungeon() const override { return world_ && world_->IsDungeon(); }
  engine::Vec3 RegionOrigin(int column, int row) const override {
    return world_ ? world_->RegionOrigin(column, row) : engine::Vec3(0);
  }
  // NaN, since 0 could be a real height; a comparison such as y <= floor is then false.
  float FloorAt(engine::Vec3 point) const override {
    return world_ ? world_->GroundHeight(point.x, point.y, point.z) : std::nanf("");
  }
  engine::Vec3 GroundNormal(engine::Vec3 point) const override {
    return world_ ? world_->GroundNormal(point) : engine::Vec3(0, 1, 0);
  }
  std::string_view GroundKindAt(engine::Vec3 point) const override {
    return world_ ? world_->GroundKindAt(point) : std::string_view();
  }
  float TerrainHeightAt(float x, float z) const override {
    return world_ ? world_->GroundHeightAt(x, z) : NAN;
  }
  bool HasWaterAt(engine::Vec3 point) const override {
    return world_ && world_->WaterHeightAt(point, true).has_value();
  }

 private:
  engine::Handle<WorldTerrain> world_;
};

}  // namespace world
