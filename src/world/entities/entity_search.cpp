/*
 * Finds an entity in view by id, name, kind or object, and tells how far off it is. The searches
 * share Nearest, which goes through the whole list and keeps the closest living one that fits.
 * Nothing is remembered between calls, so an answer holds only until somebody moves, dies or
 * leaves.
 */
#include "world/entities/entity_search.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>

#include "gamedata/store/reference_data.h"
#include "gamedata/store/wanted.h"
#include "gamedata/tables/object_row.h"
#include "net/records/own_character.h"
#include "world/entities/entity_scope.h"

namespace world {

namespace {

float FlatDistance(const EntityScope& scope, engine::Vec3 point) {
  const Figure* own = scope.OwnFigure();
  // Without an own character, distances count from the world's origin, so a search still gives an
  // answer.
  const engine::Vec3 way = own ? point - own->Position : point;
  return glm::length(engine::Vec2(way.x, way.z));
}

template <class Fits>
std::uint32_t Nearest(const EntityScope& scope, const Fits& fits) {
  std::uint32_t nearest = 0;
  float least = std::numeric_limits<float>::max();
  scope.Entities.Each([&](const EntityRecord& one) {
    const float distance = FlatDistance(scope, one.Position);
    // The cheap tests come first, so that fits, which may look up game data, is asked just for
    // those who would win. Of two equally far, the first in the list stays.
    if (one.Dead || distance >= least || !fits(one)) return;
    nearest = one.UniqueId();
    least = distance;
  });
  return nearest;
}

}  // namespace

std::uint32_t FindNpcByName(const EntityScope& scope, const gamedata::ReferenceData& data,
                            const gamedata::Wanted& wanted,
                            std::initializer_list<net::EntityKind> kinds) {
  // An empty list of kinds lets everybody through.
  const auto allowed = [kinds](const EntityRecord& one) {
    return kinds.size() == 0 || std::ranges::find(kinds, one.Kind()) != kinds.end();
  };
  const EntityRecord* byId = wanted.Number ? scope.Entities.Find(*wanted.Number) : nullptr;
  // An id that isn't in view, or is of another kind, doesn't end the search: object and name are
  // tried next.
  if (byId && allowed(*byId)) return *wanted.Number;
  return Nearest(scope, [&](const EntityRecord& one) {
    const gamedata::ObjectRow* row = data.ObjectById(one.Spawn.RefId);
    // Whoever has no row in the object table is passed over, even if his name would fit.
    return allowed(one) && row && (wanted.Is(*row) || wanted.IsCalled(one.Spawn.Name));
  });
}

std::uint32_t NearestEntityOfKind(const EntityScope& scope, net::EntityKind kind) {
  return Nearest(scope, [kind](const EntityRecord& one) { return one.Kind() == kind; });
}

std::uint32_t NearestEntityWithRef(const EntityScope& scope, std::uint32_t refId) {
  return Nearest(scope, [refId](const EntityRecord& one) { return one.Spawn.RefId == refId; });
}

bool HasQuestSign(const EntityScope& scope, std::uint32_t uniqueId) {
  return scope.OwnState &&
         std::ranges::any_of(scope.OwnState->QuestMarks, [&](const net::QuestMapMark& mark) {
           return mark.EntityId == uniqueId && mark.Shows();
         });
}

float DistanceToEntity(const EntityScope& scope, std::uint32_t uniqueId) {
  const EntityRecord* one = scope.Entities.Find(uniqueId);
  // A length is never negative, so -1 can't be mistaken for a distance. Unlike the searches, this
  // also measures to the dead.
  return one ? FlatDistance(scope, one->Position) : -1;
}

}  // namespace world
