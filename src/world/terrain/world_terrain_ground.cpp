/*
 * Answers what lies at a point of the world: the height, normal and kind of the ground, and the
 * level of the water. A surface from footing_ is either a walking cell of an object or bare
 * terrain, and whether Cell is set decides where the rest is looked up. Missing ground is told in
 * several ways, as NaN, an empty optional, 0 or the point's own y, so a caller has to know which
 * one its method uses.
 */
#include <algorithm>

#include "engine/space/ray_casts.h"
#include "world/terrain/map_tables.h"
#include "world/terrain/world_terrain.h"

namespace world {

engine::Vec3 WorldTerrain::TerrainPointAt(float x, float z) const {
  const float height = GroundHeightAt(x, z);
  // NaN means that no ground is known here; 0 replaces it so that the result stays a usable
  // position.
  return {x, std::isnan(height) ? 0 : height, z};
}

float WorldTerrain::GroundHeightAt(engine::Vec3 point) const {
  const auto surface = footing_.SurfaceAt(point.x, point.y, point.z);
  // Without a surface the point keeps its own height, so a caller can't tell this from real
  // ground; GroundHeight returns NaN instead.
  return surface ? surface->Height : point.y;
}

float WorldTerrain::GroundHeight(float x, float reference, float z) const {
  const auto surface = footing_.SurfaceAt(x, reference, z);
  return surface ? surface->Height : NAN;
}

float WorldTerrain::WalkingCellHeight(engine::Vec3 point) const {
  return footing_.CellHeightAt(point).value_or(NAN);
}

std::optional<float> WorldTerrain::GroundHeightBelow(engine::Vec3 point, float distance) const {
  return footing_.HeightBelow(point, distance);
}

float WorldTerrain::DropHeightAt(engine::Vec3 point, float reach) const {
  // The ray meets colliders, so things without walking cells count too, but triggers don't. With
  // nothing inside reach the ground answers, and that may be NaN.
  if (const auto hit = engine::CastRay({point, {0, -1, 0}}, reach, {.Triggers = false}))
    return hit->Point.y;
  return GroundHeightAt(point.x, point.z);
}

engine::Vec3 WorldTerrain::GroundNormal(engine::Vec3 point) const {
  const auto surface = footing_.SurfaceAt(point.x, point.y, point.z);
  // On a walking cell the cell's own normal counts, since the terrain below it may slope quite
  // differently.
  if (surface && surface->Cell) return surface->Cell->Normal;
  return footing_.Terrain.NormalAt(point.x, point.z);
}

std::string_view WorldTerrain::GroundKindAt(engine::Vec3 point) const {
  const auto surface = footing_.SurfaceAt(point.x, point.y, point.z);
  if (surface && surface->Cell) {
    const auto file = source_.Shapes->Walking(surface->Cell->Object);
    return file ? file->Ground() : std::string_view();
  }
  const auto tile = footing_.Terrain.TileAt(point.x, point.z);
  // A missing tile is turned into end(), so the one test below covers both no tile and a tile
  // without a row.
  const auto found = tile ? tables_->Tiles.find(*tile) : tables_->Tiles.end();
  return found == tables_->Tiles.end() ? std::string_view() : found->second.Kind;
}

std::optional<float> WorldTerrain::WaterHeightAt(engine::Vec3 point, bool wet) const {
  const auto height = footing_.Terrain.WaterAt(point.x, point.z);
  // With wet set, water at or under the ground is left out: water at 10 over ground at 12 gives
  // nothing, but without wet it gives 10. Where the ground is NaN the comparison fails and the
  // water stays.
  if (height && wet && *height <= GroundHeightAt(point.x, point.z)) return {};
  return height;
}

bool WorldTerrain::HasWater() const {
  return std::ranges::any_of(AllGround().Regions(), [](const TerrainRegion& region) {
    // A level whose height is NaN holds no water, so a region may have entries here and still be
    // dry.
    return std::ranges::any_of(region.Ground->Water,
                               [](const auto& level) { return !std::isnan(level.Height); });
  });
}

}  // namespace world
