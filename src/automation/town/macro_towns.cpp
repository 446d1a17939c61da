#include "automation/town/macro_towns.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "automation/walk/journey.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "gamedata/tables/region_sound_table.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/teleport_rows.h"

namespace automation {

namespace {

using engine::Vec2;

HuntPlace PlaceOf(const gamedata::TeleportPlaceRow& gate) {
  const WalkPoint at =
      WalkPoint::Of({gate.Region, gate.Position.x, gate.Position.y, gate.Position.z});
  return {Vec2(at.At.x, at.At.z) / 10.0f, at.Dungeon};
}

MacroTown Describe(const gamedata::ReferenceData& data, const gamedata::TownPlace& place) {
  MacroTown town{.NameKey = place.NameKey, .At = {place.X, place.Y}, .Npcs = {}};
  for (const gamedata::NpcPlace& npc : data.QuestWalks->Npcs()) {
    const WalkPoint point = WalkPoint::Of({npc.Region, npc.X, 0, npc.Z});
    const Vec2 at = Vec2(point.At.x, point.At.z) / 10.0f;
    if (point.Dungeon || !npc.Usable || glm::distance(at, town.At) > TownReaches) continue;
    if (const auto* row = data.ObjectByCodeName(npc.Npc)) town.Npcs.push_back({row->Id, at});
  }
  return town;
}

const gamedata::TownPlace* Nearest(const gamedata::ReferenceData& data, Vec2 to) {
  const auto towns = data.QuestWalks->Towns();
  const auto found = std::ranges::min_element(towns, {}, [to](const gamedata::TownPlace& town) {
    return glm::distance(Vec2(town.X, town.Y), to);
  });
  return found == towns.end() ? nullptr : &*found;
}

}  // namespace

HuntPlace OnLand(const gamedata::ReferenceData& data, const HuntPlace& place) {
  if (place.Dungeon == 0) return place;
  for (const gamedata::TeleportLinkRow& way : data.QuestWalks->Ways().All()) {
    const auto* from = data.TeleportPlaces->Find(way.Place);
    const auto* to = data.TeleportPlaces->Find(way.Destination);
    if (!from || !to || PlaceOf(*to).Dungeon != place.Dungeon) continue;
    if (const HuntPlace door = PlaceOf(*from); door.Dungeon == 0) return door;
  }
  return place;
}

std::optional<Vec2> MiddleOfNearestTown(const gamedata::ReferenceData& data, Vec2 to) {
  const gamedata::TownPlace* town = Nearest(data, to);
  return town ? std::optional(Vec2(town->X, town->Y)) : std::nullopt;
}

std::vector<MacroTown> ListMacroTowns(const gamedata::ReferenceData& data) {
  std::vector<MacroTown> towns;
  for (const gamedata::TownPlace& place : data.QuestWalks->Towns())
    towns.push_back(Describe(data, place));
  return towns;
}

std::optional<MacroTown> NearestTown(const gamedata::ReferenceData& data, Vec2 to) {
  const gamedata::TownPlace* town = Nearest(data, to);
  return town ? std::optional(Describe(data, *town)) : std::nullopt;
}

std::optional<MacroTown> GetCurrentTown(const gamedata::ReferenceData& data, Vec2 at) {
  if (!IsInTown(data, at)) return {};
  return Describe(data, *Nearest(data, at));
}

// The land around a town begins within its reach: a field there is none of its regions.
bool IsInTown(const gamedata::ReferenceData& data, Vec2 at) {
  const gamedata::TownPlace* town = Nearest(data, at);
  if (!town || glm::distance(Vec2(town->X, town->Y), at) > TownReaches) return false;
  const auto region = [](Vec2 place) {
    return WalkMesh::LandFrame.RegionOf(WalkMesh::LandFrame.PointOfGame(place)).Id();
  };
  return region(at) == region({town->X, town->Y}) || data.Areas->IsTownRegion(region(at));
}

}  // namespace automation
