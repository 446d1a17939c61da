/*
 * Finds where a ray meets the ground or water by stepping along it and comparing heights. Ground
 * is narrowed down by halving the step that went under; water is met by calculation, as its
 * surface is level. The distance to the ground limits the search for water, so a lake behind a
 * hill isn't picked.
 */
#include "world/player/ground_pick.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "world/terrain/world_terrain.h"

namespace world {

using engine::Vec3;

namespace {

constexpr float Farthest = 5000, Pace = 6, WaterPace = 8;
constexpr float SameWater = 0.01f;
constexpr float LeastFall = 0.0001f;  // of a ray that can meet water
constexpr int Halvings = 8;

}  // namespace

std::optional<GroundPick> PickGroundCell(const WorldTerrain& world, const engine::Ray& ray) {
  const auto isBelow = [&](float way) {
    const Vec3 point = ray.At(way);
    return point.y <= world.GroundHeight(point.x, point.y, point.z);  // false without ground
  };
  for (float way = Pace; way < Farthest; way += Pace) {
    if (!isBelow(way)) continue;
    float above = way - Pace, below = way;
    // Eight halvings shrink the step of 6 to 6/256, about 0.02. The far end stays at or under the
    // ground throughout.
    for (int i = 0; i < Halvings; ++i) {
      const float middle = (above + below) / 2;
      (isBelow(middle) ? below : above) = middle;
    }
    Vec3 point = ray.At(below);
    point.y = world.GroundHeight(point.x, point.y, point.z);
    const bool onObject = std::fabs(world.WalkingCellHeight(point) - point.y) < 0.1f;
    return GroundPick{point, onObject ? "an object's walking cells" : "terrain cells"};
  }
  return std::nullopt;
}

std::optional<Vec3> PickWater(const WorldTerrain& world, const engine::Ray& ray, float farthest) {
  // Level and rising rays are turned away here, which also keeps the division further down from
  // dividing by zero.
  if (ray.Direction.y > -LeastFall || !world.HasWater()) return std::nullopt;
  for (float way = WaterPace; way <= farthest; way += WaterPace) {
    const Vec3 point = ray.At(way);
    const auto height = world.WaterHeightAt(point, true);
    if (!height || point.y > *height) continue;
    // From a height of 100 with a direction of -0.5, water at 20 is met at (20 - 100) / -0.5 =
    // 160.
    const float surface = (*height - ray.Origin.y) / ray.Direction.y;
    const Vec3 met = ray.At(surface);
    const auto there = world.WaterHeightAt(met, true);
    // The crossing lies before the sampled point and may be over a bank or another pool, so the
    // same water level must be found there too.
    if (surface > 0 && there && std::fabs(*there - *height) < SameWater) return met;
  }
  return std::nullopt;
}

std::optional<GroundPick> PickGroundOrWater(const WorldTerrain& world, const engine::Ray& ray) {
  const auto ground = PickGroundCell(world, ray);
  const float range = ground ? glm::distance(ray.Origin, ground->Point) : Farthest;
  if (const auto water = PickWater(world, ray, range)) return GroundPick{*water, "water"};
  return ground;
}

}  // namespace world
