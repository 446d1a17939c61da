/*
 * Tells whether the sun reaches a point. The constructor joins the triangles of all things large
 * enough into one tree and marks the grid cells their shadows may touch; Lit then asks the grid,
 * the marks and the tree, in that order. The grid is kept by reference and must outlive this
 * object.
 */
#include "sample/files/world/shadows.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "sample/files/world/scenery.h"

namespace sample {
namespace {

struct Solid {
  std::vector<Vec3> Points;
  std::vector<std::uint32_t> Indices;
  float Reach = 0;  // of its shadow, from its middle
};

Solid SolidOf(const SceneryRow& row) {
  Solid solid;
  for (const auto& mesh : row.Make("shadow").Look.Meshes()) {
    const auto first = static_cast<std::uint32_t>(solid.Points.size());
    solid.Points.insert(solid.Points.end(), mesh.Positions.begin(), mesh.Positions.end());
    // Each mesh counts its points from 0, so its indices are shifted behind the points already
    // there.
    for (const std::uint16_t index : mesh.Indices) solid.Indices.push_back(first + index);
  }
  // A point's height counts as the length of its shadow, which is enough while the sun stands at
  // 45 degrees or higher. A point at (3, 12, 4) reaches 5 + 12 = 17.
  for (const Vec3 point : solid.Points)
    solid.Reach = std::max(solid.Reach, std::hypot(point.x, point.z) + std::max(point.y, 0.0f));
  return solid;
}

}  // namespace

Shadows::Shadows(const LandGrid& grid, std::span<const Placement> things)
    : grid_(grid), near_(static_cast<std::size_t>(grid.Columns()) * grid.Rows()) {
  std::map<std::uint32_t, Solid> solids;
  // Each model is built once here, however often it stands in the land; `at` below throws for an
  // id without a row.
  for (const SceneryRow& row : Scenery()) solids[row.Id] = SolidOf(row);
  Solid all;
  for (const Placement& thing : things) {
    const Solid& solid = solids.at(thing.ObjectId);
    constexpr float Small = 17;  // grass
    if (solid.Reach < Small) continue;
    // As the client turns them.
    const engine::Quat turn = glm::angleAxis(-thing.Heading, Vec3(0, 1, 0));
    const Vec3 at(thing.X, thing.Height, thing.Z);
    const auto first = static_cast<std::uint32_t>(all.Points.size());
    for (const Vec3 point : solid.Points) all.Points.push_back(at + turn * point * thing.Scale);
    for (const std::uint32_t index : solid.Indices) all.Indices.push_back(first + index);
    // Two cells more, since the steps below may stop almost a cell short of the far edge.
    const double reach = solid.Reach * thing.Scale + 2 * LandGrid::CellSize;
    for (double z = thing.Z - reach; z <= thing.Z + reach; z += LandGrid::CellSize)
      for (double x = thing.X - reach; x <= thing.X + reach; x += LandGrid::CellSize)
        near_[CellOf(x, z)] = true;
  }
  if (!all.Indices.empty())
    things_ = std::make_unique<engine::TriangleTree>(all.Points, all.Indices);
}

std::size_t Shadows::CellOf(double x, double z) const {
  // Places outside the land fall into the nearest cell at its edge, so the index is always within
  // `near_`.
  const int column =
      std::clamp(static_cast<int>((x - grid_.X(0)) / LandGrid::CellSize), 0, grid_.Columns() - 1);
  const int row =
      std::clamp(static_cast<int>((z - grid_.Z(0)) / LandGrid::CellSize), 0, grid_.Rows() - 1);
  return static_cast<std::size_t>(row) * grid_.Columns() + column;
}

bool Shadows::Lit(engine::Vec3 point) const {
  constexpr float Farthest = 300;
  if (!grid_.Lit(point)) return false;
  // The mark of the cell spares most of the ground a search of the tree. The ray starts 1.5
  // towards the sun, so that a surface right at the point doesn't shade it.
  return !things_ || !near_[CellOf(point.x, point.z)] ||
         !things_->Nearest({point + SunWay * 1.5f, SunWay}, Farthest);
}

}  // namespace sample
