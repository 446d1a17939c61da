#pragma once

#include <memory>
#include <vector>

#include "engine/space/collider.h"
#include "world/terrain/terrain_region.h"

namespace world {

// Lets rays hit the ground of one region, exactly where its triangles are drawn.
class TerrainCollider final : public engine::Collider {
 public:
  explicit TerrainCollider(TerrainRegion region);

  engine::Bounds Box() const override { return box_; }
  std::optional<Hit> Nearest(const engine::Ray& ray, float length) const override;
  void All(const engine::Ray& ray, float length, std::vector<Hit>& hits) const override;
  bool Touches(engine::Vec3 center, float radius) const override;

 private:
  // Calls `visit` for each hit along the ray until it answers false.
  template <class Visit>
  void March(const engine::Ray& ray, float length, Visit visit) const;

  TerrainRegion region_;
  engine::Bounds box_;
  // The lowest and the highest point of each block of cells, so that rays pass over most of them.
  struct Span {
    float Low, High;
  };
  std::vector<Span> blocks_;
};

}  // namespace world
