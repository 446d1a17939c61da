#pragma once

#include <cstddef>
#include <vector>

#include "engine/core/geometry.h"
#include "sample/files/world/landscape.h"

namespace sample {

// The heights of a whole land, once for all of its regions. Never changes. Any thread.
class LandGrid {
 public:
  static constexpr int CellSize = 15, RegionCells = 128;

  explicit LandGrid(const Land& land);

  const Land& Of() const { return land_; }
  int Columns() const { return (land_.ToColumn - land_.FromColumn + 1) * RegionCells; }
  int Rows() const { return (land_.ToRow - land_.FromRow + 1) * RegionCells; }
  // Points count from the land's least corner; those just outside, from -1 on, are there too.
  float At(int x, int z) const { return heights_[Index(x, z)]; }
  double X(int x) const { return (x + (land_.FromColumn - land_.Column) * RegionCells) * CellSize; }
  double Z(int z) const { return (z + (land_.FromRow - land_.Row) * RegionCells) * CellSize; }
  // Between the points, as the client has it.
  float HeightAt(double x, double z) const;
  double SlopeAt(int x, int z) const;
  // Whether the ground keeps the sun off a point.
  bool Lit(engine::Vec3 point) const;

 private:
  std::size_t Index(int x, int z) const {
    return static_cast<std::size_t>(z + 1) * static_cast<std::size_t>(Columns() + 3) +
           static_cast<std::size_t>(x + 1);
  }
  const Land& land_;
  std::vector<float> heights_;
};

// Where the sun that bakes the shade stands.
inline constexpr engine::Vec3 SunWay{0.3995f, 0.7990f, -0.4494f};

}  // namespace sample
