#include "world/player/ground_pick.h"

#include <cmath>

#include "world/terrain/world_terrain.h"

namespace world {

namespace {

constexpr float Farthest = 5000, Pace = 6;
constexpr int Halvings = 8;

}  // namespace

std::optional<engine::Vec3> PickGround(const WorldTerrain& world, const engine::Ray& ray) {
  const auto isBelow = [&](float way) {
    const engine::Vec3 point = ray.At(way);
    return point.y <= world.GroundHeight(point.x, point.y, point.z);  // false without ground
  };
  for (float way = Pace; way < Farthest; way += Pace) {
    if (!isBelow(way)) continue;
    float above = way - Pace, below = way;
    for (int i = 0; i < Halvings; ++i) {
      const float middle = (above + below) / 2;
      (isBelow(middle) ? below : above) = middle;
    }
    engine::Vec3 point = ray.At(below);
    point.y = world.GroundHeight(point.x, point.y, point.z);
    return point;
  }
  return std::nullopt;
}

}  // namespace world
