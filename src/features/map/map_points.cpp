#include "features/map/map_points.h"

#include "net/records/places.h"
#include "world/entities/entity_record.h"
#include "world/terrain/world_terrain.h"

namespace features {

std::optional<engine::Vec2> PointOf(const world::WorldTerrain& world, const net::Place& place) {
  if (place.Region == 0) return std::nullopt;
  const engine::Vec3 local(place.X, place.Y, place.Z);
  if (place.InDungeon() || world.IsDungeon()) {
    if (!place.InDungeon() || place.Region != world.DungeonId()) return std::nullopt;
    return world.GameCoordinates(local);
  }
  const auto region = world::RegionPlace::Of(place.Region);
  return world.GameCoordinates(world.Frame().OriginOf(region) + local);
}

std::optional<engine::Vec2> PointOf(const world::Surroundings& around,
                                    const world::EntityRecord* inView, const net::Place& reported) {
  if (!inView) return PointOf(*around.World, reported);
  if (inView->Hidden()) return std::nullopt;
  return around.World->GameCoordinates(inView->Position);
}

}  // namespace features
