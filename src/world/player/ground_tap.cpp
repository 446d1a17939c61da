/*
 * Carries out a tap on the ground. OnGroundTap lets the option and a sitting character end it
 * early, then picks ground or water under the ray. A hit sets the mark and, unless it is close to
 * an entity or the character, starts a walk there; a miss goes to WalkAhead, which walks the way
 * the ray points. What was decided goes to the log if clicks are logged.
 */
#include "world/player/ground_tap.h"

#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "engine/log/log.h"
#include "engine/platform/maths.h"
#include "options/options_store.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_settings.h"
#include "world/player/ground_pick.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace world {

namespace {

// The log texts below spell out both values, so change them together.
constexpr float OwnReach = 5;
constexpr float SameHeading = 5;  // degrees

}  // namespace

std::string PositionReadout(const WorldTerrain& world, engine::Vec3 point) {
  const engine::Vec2 game = world.GameCoordinates(point);
  const RegionPlace region = world.RegionOf(point);
  // Local coordinates count from the origin of the point's own region.
  const engine::Vec3 local = point - world.RegionOrigin(region.Column, region.Row);
  return fmt::format("X:{:.1f} Y:{:.1f} (h {:.1f}) region {},{} local {:.0f},{:.0f}", game.x,
                     game.y, point.y, region.Column, region.Row, local.x, local.z);
}

void GroundTap::Log(const std::string& what) const {
  if (around_.Settings.LogClicks) engine::Log("[Click] " + what);
}

void GroundTap::LogTap(const WorldTap& tap, const std::string& what) const {
  Log(fmt::format("{:.0f},{:.0f} {}", tap.Point.x, tap.Point.y, what));
}

void GroundTap::OnGroundTap(const WorldTap& tap) {
  if (around_.Options.Current().NoTapWalk)
    return LogTap(tap, "ground tap: tap to move is off (Game Settings)");
  if (!around_.World || !around_.Player) return;
  PlayerController& player = *around_.Player;
  // The tap only gets the character up: its place isn't passed on, and TakesOver isn't raised.
  if (player.Posture.Sits()) return player.RiseToWalk();
  around_.Entities.Taps.TakesOver.Raise();
  const auto ground = PickGroundOrWater(*around_.World, tap.Ray);
  if (!ground) return WalkAhead(tap);
  const auto place = [&](engine::Vec3 point) { return PositionReadout(*around_.World, point); };
  // Returns before the mark is set, so an earlier mark stays where it was.
  if (const auto near = FindEntityNearPoint(around_.Entities, ground->Point))
    return Log(fmt::format("{} is within 20 of {}: no walk", place(ground->Point), near));
  // Set before the distance is tested, so a tap at the character's feet still shows its mark.
  around_.Entities.Taps.GroundMark = ground->Point;
  if (glm::distance(ground->Point, player.Position) < OwnReach)
    return Log(place(ground->Point) + " is within 5 of the character: the mark only");
  player.WalkToSpot(ground->Point);
  LogTap(tap, fmt::format("-> {} on {}; the character is at {}", place(ground->Point),
                          ground->Surface, place(player.Position)));
}

void GroundTap::WalkAhead(const WorldTap& tap) {
  LogTap(tap, "picks no ground");
  PlayerController& player = *around_.Player;
  const Yaw way = Yaw::Of(tap.Ray.Direction);
  const auto before = player.WalksAhead();
  // With a walk under way at 90 degrees, a tap towards 94 sends nothing, while one towards 96
  // gives a new order.
  if (before && std::fabs(engine::AngleBetween(before->Degrees, way.Degrees)) <= SameHeading)
    return Log("the same heading as the walk under way (5 degrees): nothing sent");
  // A walk that isn't begun must not be logged as one.
  if (!player.WalkByDirection(tap.Ray.Direction)) return;
  Log(fmt::format("walks by the angle {:.1f} deg (0x7021 00 01 {:04X})", way.ToHeading().Degrees,
                  HeadingUnits(way.ToHeading())));
}

}  // namespace world
