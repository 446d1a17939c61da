#pragma once

#include <limits>
#include <map>
#include <vector>

#include "engine/core/geometry.h"
#include "sample/files/paint/colour.h"
#include "sample/files/world/placements.h"

namespace sample {

// What stands in a land, seen from straight above in its own pictures, and the shade beside it. One
// thread at a time.
class TopView {
 public:
  // So many spots each way; `spot`: the size of one in the world.
  TopView(int side, float spot);
  ~TopView();

  // From that corner of the land on; nothing stands there yet.
  void LookFrom(engine::Vec2 least);

  // Nothing above `below` is seen: for rooms with a roof.
  void Add(const Placement& thing, float below = std::numeric_limits<float>::max());

  struct Spot {
    float Height = std::numeric_limits<float>::lowest();  // lowest: nothing stands there
    Colour Ink;
    bool Shaded = false;  // the ground
  };
  const Spot& At(int column, int row) const { return spots_[IndexOf(column, row)]; }

 private:
  struct Solid;
  const Solid& SolidOf(std::uint32_t object);
  std::size_t IndexOf(int column, int row) const {
    return static_cast<std::size_t>(row) * static_cast<std::size_t>(side_) +
           static_cast<std::size_t>(column);
  }
  // `visit` is told each spot of the triangle with its height.
  template <class Visit>
  void Cover(const engine::Vec3 (&corners)[3], const Visit& visit);

  int side_;
  float size_;  // of a spot
  engine::Vec2 least_{0};
  std::vector<Spot> spots_;
  std::map<std::uint32_t, Solid> solids_;
};

}  // namespace sample
