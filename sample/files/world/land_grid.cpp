/*
 * Samples the height of a land once on a grid, with a ring of points beyond its borders, and
 * answers questions about heights, slopes and sunlight from these. The constructor fills the
 * points on several threads and waits for them; afterwards they are only read.
 */
#include "sample/files/world/land_grid.h"

#include <algorithm>
#include <cmath>
#include <future>

#include "engine/platform/thread_pool.h"

namespace sample {

LandGrid::LandGrid(const Land& land)
    : land_(land), heights_(static_cast<std::size_t>(Columns() + 3) * (Rows() + 3)) {
  engine::ThreadPool workers("LandGrid");
  std::vector<std::future<void>> rows;
  // Each task writes a row of its own, so none needs a lock.
  for (int z = -1; z <= Rows() + 1; ++z)
    rows.push_back(workers.Run([this, z] {
      for (int x = -1; x <= Columns() + 1; ++x)
        heights_[Index(x, z)] = static_cast<float>(land_.Height(X(x), Z(z)));
    }));
  for (auto& row : rows) row.get();
}

float LandGrid::HeightAt(double x, double z) const {
  // Stays within the last cell; spots outside the land get the height at its border.
  const double gridX = std::clamp((x - X(0)) / CellSize, 0.0, Columns() - 0.001);
  const double gridZ = std::clamp((z - Z(0)) / CellSize, 0.0, Rows() - 0.001);
  const int column = static_cast<int>(gridX), row = static_cast<int>(gridZ);
  const auto alongX = static_cast<float>(gridX - column), alongZ = static_cast<float>(gridZ - row);
  const float low = At(column, row), high = At(column + 1, row + 1);
  const float side = alongX >= alongZ ? At(column + 1, row) : At(column, row + 1);
  // Each cell is two triangles that share the edge from low to high.
  return alongX >= alongZ ? low + alongX * (side - low) + alongZ * (high - side)
                          : low + alongZ * (side - low) + alongX * (high - side);
}

double LandGrid::SlopeAt(int x, int z) const {
  return std::hypot(At(x + 1, z) - At(x - 1, z), At(x, z + 1) - At(x, z - 1)) / (2 * CellSize);
}

bool LandGrid::Lit(engine::Vec3 point) const {
  constexpr float Step = 22, Farthest = 420;
  // Nineteen steps, the last at 418.
  for (float far = Step; far < Farthest; far += Step) {
    const engine::Vec3 at = point + SunWay * far;
    if (HeightAt(at.x, at.z) > at.y + 1) return false;
  }
  return true;
}

}  // namespace sample
