#include <fmt/format.h>

#include "automation/walk/map_walker.h"
#include "dice/deeds.h"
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
  constexpr std::uint32_t People[] = {2001, 2002, 2003, 2004, 2005, 2006, 2007, 2008, 2009, 2010};
  const std::uint32_t who = *player.Any(People);
  player.With = fmt::format("{}", who);
  return player.Get<automation::MapWalker>().MapWalkToNpc(who, {});
}

constexpr Deed Rows[] = {{"walk far", 4, WalkFar}, {"walk to somebody", 4, WalkToSomebody}};

}  // namespace

std::span<const Deed> WalkDeeds() {
  return Rows;
}

}  // namespace dice
