/*
 * Lets rays and spheres meet the ground of one region. The constructor notes the lowest and
 * highest point of each block of cells and a box around the whole. March enters that box, walks
 * the blocks along the ray, and goes through the cells of those whose heights the ray may reach.
 * Its visitor gets the hits in the order of the cells and answers whether to go on: Nearest stops
 * at the first, All gathers them. Touches looks at the cells around a sphere without March.
 */
#include "world/terrain/terrain_collider.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace world {
namespace {

using engine::Vec3;
using gamedata::RegionFile;

constexpr int Block = 8;  // cells along a side
// Cells must be a multiple of Block, or the last cells would belong to no block.
constexpr int Blocks = RegionFile::Cells / Block;

struct Triangle {
  Vec3 A, B, C;
};

// The two triangles of a cell, in the region.
std::array<Triangle, 2> TrianglesOf(const RegionFile& file, int x, int z) {
  const auto corner = [&](int column, int row) {
    return Vec3(static_cast<float>(column) * RegionPlace::CellSize, file.HeightOf(column, row),
                static_cast<float>(row) * RegionPlace::CellSize);
  };
  const Vec3 low = corner(x, z), high = corner(x + 1, z + 1);
  // Both share the edge from low to high, the same cut as in Ground::HeightAt, and their corners
  // run so that the cross product of B - A and C - A points up.
  return {{{low, high, corner(x + 1, z)}, {low, corner(x, z + 1), high}}};
}

// Solves for the point as A + u * ab + v * ac, from either side of the triangle. Over a flat cell
// at height 0, a ray straight down from (10, 100, 5) gets size 225 in the first triangle, u and v
// of 1/3 each, and distance 100.
std::optional<float> Meets(const Triangle& triangle, const engine::Ray& ray) {
  const Vec3 ab = triangle.B - triangle.A, ac = triangle.C - triangle.A;
  const Vec3 side = glm::cross(ray.Direction, ac);
  const float size = glm::dot(ab, side);
  // The ray runs along the triangle's plane, and dividing would give nonsense.
  if (std::abs(size) < 1e-9f) return {};
  const Vec3 from = ray.Origin - triangle.A;
  const float u = glm::dot(from, side) / size;
  const Vec3 turned = glm::cross(from, ab);
  const float v = glm::dot(ray.Direction, turned) / size;
  constexpr float Seam = 1e-5f;  // no ray slips between two triangles
  if (u < -Seam || v < -Seam || u + v > 1 + Seam) return {};
  const float distance = glm::dot(ac, turned) / size;
  if (distance < 0) return {};
  return distance;
}

// Visits the squares of a grid that a ray crosses, in order, with the distances at which it enters
// and leaves each, until `visit` answers false.
template <class Visit>
bool Walk(const engine::Ray& ray, float from, float to, float size, int leastX, int leastZ,
          int countX, int countZ, Visit visit) {
  const Vec3 start = ray.At(from);
  // Rounding can put the start a hair outside the grid, so it is clamped to the nearest square.
  int x = std::clamp(static_cast<int>(std::floor(start.x / size)), leastX, leastX + countX - 1);
  int z = std::clamp(static_cast<int>(std::floor(start.z / size)), leastZ, leastZ + countZ - 1);
  const int stepX = ray.Direction.x < 0 ? -1 : 1, stepZ = ray.Direction.z < 0 ? -1 : 1;
  // The distance to the next border ahead. In square 2 of size 120, from origin 100 with direction
  // 1, it is (3 * 120 - 100) / 1 = 260. Without movement on that axis it is infinite, so that axis
  // is never stepped along.
  const auto border = [&](float origin, float direction, int at, int step) {
    if (direction == 0) return std::numeric_limits<float>::infinity();
    return (static_cast<float>(at + (step > 0 ? 1 : 0)) * size - origin) / direction;
  };
  float at = from;
  while (true) {
    const float nextX = border(ray.Origin.x, ray.Direction.x, x, stepX),
                nextZ = border(ray.Origin.z, ray.Direction.z, z, stepZ);
    const float leave = std::min({nextX, nextZ, to});
    // Rounding may put leave before at; the visitor still gets a stretch that doesn't run
    // backwards.
    if (!visit(x, z, at, std::max(leave, at))) return false;
    if (leave >= to) return true;
    // Through a corner both are equal: x steps first, and z follows after a stretch of no length.
    if (nextX <= nextZ)
      x += stepX;
    else
      z += stepZ;
    if (x < leastX || x >= leastX + countX || z < leastZ || z >= leastZ + countZ) return true;
    at = std::max(at, leave);
  }
}

}  // namespace

// The region must have its Ground.
TerrainCollider::TerrainCollider(TerrainRegion region) : region_(std::move(region)) {
  const RegionFile& file = *region_.Ground;
  Span all{file.HeightOf(0, 0), file.HeightOf(0, 0)};
  for (int blockZ = 0; blockZ < Blocks; ++blockZ)
    for (int blockX = 0; blockX < Blocks; ++blockX) {
      const float first = file.HeightOf(blockX * Block, blockZ * Block);
      Span span{first, first};
      // Up to and including the far points, which the block's last cells share with the next
      // block. Without them a peak on the border would be missing from the span, and rays to it
      // would be skipped.
      for (int z = blockZ * Block; z <= (blockZ + 1) * Block; ++z)
        for (int x = blockX * Block; x <= (blockX + 1) * Block; ++x) {
          span.Low = std::min(span.Low, file.HeightOf(x, z));
          span.High = std::max(span.High, file.HeightOf(x, z));
        }
      // Row by row, as March looks them up with z * Blocks + x.
      blocks_.push_back(span);
      all = {std::min(all.Low, span.Low), std::max(all.High, span.High)};
    }
  box_ = {region_.Origin + Vec3(0, all.Low, 0),
          region_.Origin + Vec3(RegionPlace::Size, all.High, RegionPlace::Size)};
}

template <class Visit>
void TerrainCollider::March(const engine::Ray& ray, float length, Visit visit) const {
  const auto enter = box_.HitBy(ray);
  if (!enter || *enter > length) return;
  // Just the origin is shifted, so distances along the local ray hold in the world too.
  const engine::Ray local{ray.Origin - region_.Origin, ray.Direction};
  const RegionFile& file = *region_.Ground;
  const auto inCell = [&](int x, int z, float, float) {
    if (file.Flags[static_cast<std::size_t>(z * RegionFile::Cells + x)] & RegionFile::Hole)
      return true;
    std::optional<float> first;
    Vec3 normal;
    for (const Triangle& triangle : TrianglesOf(file, x, z)) {
      const auto distance = Meets(triangle, local);
      // The ray can meet both triangles of a cell; the nearer one counts.
      if (!distance || *distance > length || (first && *first <= *distance)) continue;
      first = distance;
      normal = glm::normalize(glm::cross(triangle.B - triangle.A, triangle.C - triangle.A));
    }
    if (!first) return true;
    // The normal is turned to the side the ray comes from, also for rays from below.
    return visit(Hit{*first, glm::dot(normal, ray.Direction) > 0 ? -normal : normal});
  };
  Walk(local, *enter, length, Block * RegionPlace::CellSize, 0, 0, Blocks, Blocks,
       [&](int x, int z, float from, float to) {
         const Span& span = blocks_[static_cast<std::size_t>(z * Blocks + x)];
         // The ray is straight, so inside the block its height stays between a and b. With a span
         // of 20 to 35, a ray that goes from 60 to 40 skips the block, and one from 60 to 30 has
         // its cells walked. The small margin covers rounding.
         const float a = local.At(from).y, b = local.At(to).y;
         if (std::min(a, b) > span.High + 0.01f || std::max(a, b) < span.Low - 0.01f) return true;
         return Walk(local, from, to, RegionPlace::CellSize, x * Block, z * Block, Block, Block,
                     inCell);
       });
}

std::optional<engine::Collider::Hit> TerrainCollider::Nearest(const engine::Ray& ray,
                                                              float length) const {
  std::optional<Hit> nearest;
  March(ray, length, [&](const Hit& hit) {
    nearest = hit;
    // False ends the inner and the outer walk.
    return false;
  });
  return nearest;
}

void TerrainCollider::All(const engine::Ray& ray, float length, std::vector<Hit>& hits) const {
  // Hits already in the list belong to the caller: they are kept, and the first one found here
  // isn't compared with them.
  const std::size_t before = hits.size();
  March(ray, length, [&](const Hit& hit) {
    // On the border of two cells both answer.
    if (hits.size() == before || hit.Distance > hits.back().Distance + 1e-3f) hits.push_back(hit);
    return true;
  });
}

// Measures to the upright box around each cell's four heights, not to its triangles, so on a slope
// the sphere can touch a little before it reaches the surface.
bool TerrainCollider::Touches(Vec3 center, float radius) const {
  const RegionFile& file = *region_.Ground;
  const Vec3 local = center - region_.Origin;
  const auto cell = [](float along) {
    return std::clamp(static_cast<int>(std::floor(along / RegionPlace::CellSize)), 0,
                      RegionFile::Cells - 1);
  };
  // The cells under the sphere's width: with local.x at 20 and a radius of 10, columns 0 to 2.
  // Beside the region the clamped edge cells are taken, and the distance decides.
  for (int z = cell(local.z - radius); z <= cell(local.z + radius); ++z)
    for (int x = cell(local.x - radius); x <= cell(local.x + radius); ++x) {
      const Vec3 low(static_cast<float>(x) * RegionPlace::CellSize, 0,
                     static_cast<float>(z) * RegionPlace::CellSize);
      const float heights[] = {file.HeightOf(x, z), file.HeightOf(x + 1, z),
                               file.HeightOf(x, z + 1), file.HeightOf(x + 1, z + 1)};
      const auto [least, greatest] = std::ranges::minmax(heights);
      const Vec3 nearest =
          glm::clamp(local, Vec3(low.x, least, low.z),
                     Vec3(low.x + RegionPlace::CellSize, greatest, low.z + RegionPlace::CellSize));
      if (glm::distance(nearest, local) <= radius) return true;
    }
  return false;
}

}  // namespace world
