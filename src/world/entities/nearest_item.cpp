#include "world/entities/nearest_item.h"

#include <glm/geometric.hpp>

#include "net/records/own_groups.h"

namespace world {

std::uint32_t FindItemToPickUp(const EntityScope& scope, const net::OwnCharacterState& own,
                               const std::function<bool(const EntityRecord&)>& fits) {
  const Figure* self = scope.OwnFigure();
  if (!self) return 0;
  const engine::Vec3 here = self->Position;
  std::uint32_t nearest = 0;
  float distance = 50;
  scope.Entities.Each([&](const EntityRecord& item) {
    const float away = glm::distance(item.Position, here);
    if (item.Kind() != net::EntityKind::Item || away >= distance ||
        net::PickRightOf(own, item.Spawn) != net::PickRight::Free || !fits(item))
      return;
    nearest = item.UniqueId();
    distance = away;
  });
  return nearest;
}

}  // namespace world
