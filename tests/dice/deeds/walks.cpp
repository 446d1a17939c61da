#include <fmt/format.h>

#include "automation/walk/map_walker.h"
#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/windows/map/world_map_window.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace dice {
namespace {

constexpr int Thumb = 5;  // of the other hand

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

// With the thumb on the stick, which may go round.
bool Steer(Player& player) {
  const world::Joystick& stick = player.Hud().World().Player->Controls.Joystick;
  std::vector<engine::Vec2> points;
  for (float x = 40; x < 500; x += 20)
    for (float y = 40; y < 400; y += 20)
      if (stick.Holds({x, y})) points.emplace_back(x, y);
  const engine::Vec2* from = player.Any(points);
  if (!from) return false;
  const auto any = [&player] {
    return engine::Vec2(player.Dice.Float(-120, 120), player.Dice.Float(-120, 120));
  };
  engine::InputScript& script = player.Engine().Inputs().Script();
  engine::ScriptMoment when = engine::ScriptMoment::Time(player.Engine().Time().Time());
  script.Press(when, Thumb, *from);
  for (int pulls = player.Dice.Integer(1, 4); pulls > 0; --pulls) {
    script.Move(when = when.After(0.1), Thumb, *from + any());
    when = when.After(player.Dice.Float(0, 3));
  }
  script.Release(when, Thumb, *from);
  return true;
}

// Where somebody has a keyboard: ahead, or on the spot to one side.
bool SteerByKeys(Player& player) {
  using engine::Key, engine::InputEventKind;
  constexpr int Keys[] = {Key::Up, Key::Up, Key::Left, Key::Right};
  engine::InputScript& script = player.Engine().Inputs().Script();
  const auto now = engine::ScriptMoment::Time(player.Engine().Time().Time());
  for (int presses = player.Dice.Integer(1, 3); presses > 0; --presses) {
    const int key = *player.Any(Keys);
    const auto down = now.After(player.Dice.Float(0, 2));
    script.Add(down, {.Kind = InputEventKind::KeyDown, .Code = key});
    script.Add(down.After(player.Dice.Float(0.1f, 3)),
               {.Kind = InputEventKind::KeyUp, .Code = key});
  }
  return true;
}

// Around himself, nearer or farther, with one finger or two.
bool LookAround(Player& player) {
  engine::InputScript& script = player.Engine().Inputs().Script();
  const auto when = engine::ScriptMoment::Frame(player.Engine().Time().Frame() + 1);
  const auto any = [&player] {
    return engine::Vec2(player.Dice.Float(500, 1000), player.Dice.Float(200, 600));
  };
  script.Drag(when, 1, any(), any(), 8);
  if (player.OneIn(2)) script.Drag(when, 2, any(), any(), 8);
  return true;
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

// He thinks better of it on the way, and reads a scroll that takes him to town.
bool GoHomeInstead(Player& player) {
  constexpr std::uint32_t ReturnScroll = 61451;
  if (!player.Hud().Chat || !player.Get<automation::MapWalker>().IsWalking()) return false;
  player.UseThing(ReturnScroll);
  return true;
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

constexpr Deed Rows[] = {{"steer", 24, Steer},
                         {"steer by keys", 4, SteerByKeys},
                         {"look around", 4, LookAround},
                         {"walk far", 2, WalkFar},
                         {"go home instead", 12, GoHomeInstead},
                         {"show a place", 6, ShowPlace},
                         {"walk to somebody", 4, WalkToSomebody},
                         {"walk to a hunt", 4, WalkToHunt}};

}  // namespace

std::span<const Deed> WalkDeeds() {
  return Rows;
}

}  // namespace dice
