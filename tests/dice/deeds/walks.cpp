#include <fmt/format.h>

#include "automation/walk/map_walker.h"
#include "dice/deeds.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/windows/map/world_map_window.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace dice {
namespace {

engine::Vec2 Here(Player& player) {
  const world::Surroundings& around = player.Hud().World();
  return around.World->GameCoordinates(around.Player->Position);
}

// As a tap on the map does.
bool WalkFar(Player& player) {
  const engine::Vec2 to =
      Here(player) + engine::Vec2(player.Dice.Float(-400, 400), player.Dice.Float(-400, 400));
  player.With = fmt::format("to {:.0f},{:.0f}", to.x, to.y);
  return player.Get<automation::MapWalker>().WalkTo({.To = to, .Label = {}, .Arrived = {}});
}

bool WalkToSomebody(Player& player) {
  const gamedata::ReferenceData& data = player.Get<gamedata::GameDataContext>().Data();
  const auto places = data.QuestWalks->Npcs();
  const gamedata::NpcPlace* place = player.Any(places);
  const gamedata::ObjectRow* who = place ? data.ObjectByCodeName(place->Npc) : nullptr;
  if (!who) return false;
  player.With = place->Npc;
  return player.Get<automation::MapWalker>().MapWalkToNpc(who->Id, {});
}

// Where creatures live.
bool WalkToHunt(Player& player) {
  const auto areas = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Areas();
  const gamedata::HuntingArea* area = player.Any(areas);
  if (!area || area->Dungeon != 0) return false;
  player.With = area->Monster;
  return player.Get<automation::MapWalker>().WalkTo(
      {.To = {area->X, area->Y}, .Label = {}, .Arrived = {}});
}

// On the map, to his mates or his guild.
bool ShowPlace(Player& player) {
  auto& map = player.Hud().WorldMap;
  if (!map) return false;
  const engine::Vec2 at = Here(player) + engine::Vec2(player.Dice.Float(-50, 50), 20);
  const bool party = map->MayPingParty() && map->PingWait(true) <= 0;
  if (!party && !(map->MayPingGuild() && map->PingWait(false) <= 0)) return false;
  party ? map->PingParty(at) : map->PingGuild(at);
  return true;
}

constexpr Deed Rows[] = {{"walk far", 2, WalkFar},
                         {"show a place", 6, ShowPlace},
                         {"walk to somebody", 4, WalkToSomebody},
                         {"walk to a hunt", 4, WalkToHunt}};

}  // namespace

std::span<const Deed> WalkDeeds() {
  return Rows;
}

}  // namespace dice
