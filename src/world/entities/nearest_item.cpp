#include "world/entities/nearest_item.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "net/records/party.h"

namespace world {

std::uint32_t FindItemToPickUp(const EntityScope& scope, const net::PartyInfo& party) {
  const auto isFree = [&](std::uint32_t owner) {
    return scope.IsOwn(owner) ||
           (party.InParty && std::ranges::find(party.Members, owner, &net::PartyMember::UniqueId) !=
                                 party.Members.end());
  };
  const Figure* self = scope.OwnFigure();
  if (!self) return 0;
  const engine::Vec3 own = self->Position;
  std::uint32_t nearest = 0;
  float distance = 50;
  scope.Entities.Each([&](const EntityRecord& item) {
    const float away = glm::distance(item.Position, own);
    if (item.Kind() != net::EntityKind::Item || away >= distance ||
        (item.Spawn.HasOwner && !isFree(item.Spawn.OwnerId)))
      return;
    nearest = item.UniqueId();
    distance = away;
  });
  return nearest;
}

}  // namespace world
