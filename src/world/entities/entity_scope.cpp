/*
 * Answers what the services ask about who belongs to whom and where the ground is. The own
 * character isn't among the entities, so lookups by id or mount check for him first and then
 * search the list. Places from the server become world points here, put on the floor if a world is
 * loaded.
 */
#include "world/entities/entity_scope.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/platform/maths.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "world/entities/entity_tuning.h"

namespace world {

bool EntityScope::IsInParty(std::string_view name) const {
  return OwnState && net::IsInOwnParty(*OwnState, name);
}

// One match is enough. The checks for 0 and for an empty name keep those without an owner from
// matching an own character without mount or name.
bool EntityScope::IsOwnServant(const net::SpawnRecord& one) const {
  return (OwnMount != 0 && one.UniqueId == OwnMount) || IsOwn(one.OwnerId) ||
         (OwnState && !one.OwnerName.empty() && one.OwnerName == OwnState->Name) ||
         Side.OwnCosKnown(one.UniqueId);
}

// Whoever has fallen is chosen in the party's rows: what stands behind him can be tapped.
bool EntityScope::CanBeTapped(const EntityRecord& one) const {
  return one.Body && !one.Dead && !IsEntityHidden(one.Spawn);
}

Figure* EntityScope::RiderOf(std::uint32_t mount) const {
  // Those on foot have a RideId of 0, so a search for 0 would find one of them.
  if (mount == 0) return nullptr;
  if (mount == OwnMount) return OwnFigure();
  return Entities.First([mount](const EntityRecord& one) { return one.Spawn.RideId == mount; });
}

Figure* EntityScope::FigureOf(std::uint32_t uniqueId) const {
  return IsOwn(uniqueId) ? OwnFigure() : Entities.Find(uniqueId);
}

const net::SpawnRecord& EntityScope::OwnLook() const {
  static const net::SpawnRecord nobody;
  const Figure* own = OwnFigure();
  return own ? own->Spawn : nobody;
}

void EntityScope::PutOwnFigure(Figure* own) {
  // Both are set together: OwnFigure hands out own_ just as long as ownLife_ holds.
  own_ = own;
  ownLife_ = own ? own->Lives() : nullptr;
}

engine::Vec3 EntityScope::OnFloor(engine::Vec3 point) const {
  const float height = World ? World->FloorAt(point) : point.y;
  // Where the world knows no finite height, the point keeps its own.
  if (std::isfinite(height)) point.y = height;
  return point;
}

std::optional<engine::Vec3> EntityScope::RegionToWorld(const net::Place& place) const {
  if (!World || !IsRegionUsable(place.Region)) return std::nullopt;
  engine::Vec3 point(place.X, place.Y, place.Z);
  // The low byte and the high byte of the region name its square: 0x1234 gives 52 and 18. Dungeon
  // places get no origin added.
  if (!place.InDungeon()) point += World->RegionOrigin(place.Region & 0xFF, place.Region >> 8);
  return OnFloor(point);
}

engine::Quat GroundSlopeRotation(const EntityGround* world, engine::Vec3 point) {
  using namespace tuning;
  constexpr engine::Quat level{1, 0, 0, 0};
  if (!world) return level;
  const auto slope = [&](engine::Vec3 way) {
    const auto rise = [&](engine::Vec3 to) {  // not a number where another floor begins
      const float height = world->FloorAt(point + to) - point.y;
      // A height that isn't a number fails this comparison too, and so counts as no floor.
      return std::fabs(height) <= SlopeTolerance ? height : std::nanf("");
    };
    const float ahead = rise(way * SlopeReach), behind = rise(way * -SlopeReach);
    // With floor on both sides the slope is averaged: 2 up ahead and 2 down behind make 4 over
    // twice the reach. With one side missing the other decides, and with none it counts as level.
    if (std::isnan(ahead) && std::isnan(behind)) return 0.0f;
    if (std::isnan(ahead)) return -behind / SlopeReach;
    if (std::isnan(behind)) return ahead / SlopeReach;
    return (ahead - behind) / (2 * SlopeReach);
  };
  const engine::Vec3 up(0, 1, 0);
  // A slope of 1 along x and 0 along z gives (-1, 1, 0) before normalizing, which is 45 degrees
  // from upright.
  const engine::Vec3 normal = glm::normalize(engine::Vec3(-slope({1, 0, 0}), 1, -slope({0, 0, 1})));
  const float angle = glm::degrees(std::acos(engine::Clamp01(normal.y)));
  if (angle < LeastSlope) return level;
  const engine::Quat lean = engine::FromToRotation(up, normal);
  // Steeper ground is leant with no further than MostSlope: at twice that angle, half of the turn
  // is taken.
  return angle <= MostSlope ? lean : engine::Slerp(level, lean, MostSlope / angle);
}

}  // namespace world
