/*
 * Turns places that the server reports into map coordinates, or into nothing where the loaded
 * world can't show them. Somebody in view is placed by his own entity instead of by the report.
 * EachMate puts the own party through this choice, and both maps draw their mates from it.
 */
#include "features/map/map_points.h"

#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/world_terrain.h"

namespace features {

std::optional<engine::Vec2> PointOf(const world::WorldTerrain& world, const net::Place& place) {
  if (place.Region == 0) return std::nullopt;
  const engine::Vec3 local(place.X, place.Y, place.Z);
  // One side in a dungeon is enough to come here: a mate in the open land while a dungeon is
  // loaded gives nothing, nor does the reverse. Two dungeons must have the same id.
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
  // A hidden entity gives no point, though a reported place is at hand.
  if (inView->Hidden()) return std::nullopt;
  return around.World->GameCoordinates(inView->Position);
}

void EachMate(const world::Surroundings& around, const net::OwnCharacterState& own,
              const std::function<void(const net::PartyMember& mate, engine::Vec2 at)>& tell) {
  if (!own.Party->InParty) return;
  for (const net::PartyMember& mate : own.Party->Members) {
    if (mate.Name == own.Name || mate.WorldId != own.WorldId) continue;
    const auto* inView = around.Entities->Entities.Find(mate.UniqueId);
    if (const auto at = PointOf(around, inView, mate.Position)) tell(mate, *at);
  }
}

}  // namespace features
