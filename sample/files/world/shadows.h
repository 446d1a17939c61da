#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/space/triangle_tree.h"
#include "sample/files/world/placements.h"

namespace sample {

// Where the sun reaches the ground of a land: neither hills nor what stands there is in the way.
// Any thread.
class Shadows {
 public:
  Shadows(const LandGrid& grid, std::span<const Placement> things);

  bool Lit(engine::Vec3 point) const;

 private:
  std::size_t CellOf(double x, double z) const;

  const LandGrid& grid_;
  std::unique_ptr<const engine::TriangleTree> things_;  // none: nothing stands there
  std::vector<bool> near_;                              // cells that a shadow may fall on; few do
};

}  // namespace sample
