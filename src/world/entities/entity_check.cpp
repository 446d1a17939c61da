/*
 * Checks that the selected id and the own mount's id are 0, oneself or somebody in view, and that
 * the own figure and all who are listed stand at finite coordinates; the first breach throws.
 */
#include "world/entities/entity_check.h"

#include <cmath>
#include <fmt/format.h>
#include <stdexcept>

#include "world/entities/entity_scope.h"

namespace world {

void CheckEntities(const EntityScope& scope) {
  const auto isThere = [&scope](std::uint32_t id) {
    return id == 0 || scope.IsOwn(id) || scope.Entities.Find(id);
  };
  if (!isThere(scope.Selected))
    throw std::logic_error(fmt::format("{} is selected, and has gone", scope.Selected));
  if (!isThere(scope.OwnMount))
    throw std::logic_error(fmt::format("He sits on {}, which has gone", scope.OwnMount));
  const auto check = [](const Figure& one) {
    const engine::Vec3 at = one.Position;
    // Infinity or not a number in one part carries into the sum.
    if (!std::isfinite(at.x + at.y + at.z))
      throw std::logic_error(
          fmt::format("{} stands at {},{},{}", one.UniqueId(), at.x, at.y, at.z));
  };
  if (const Figure* own = scope.OwnFigure()) check(*own);
  // The visitor fits nobody, so First goes through the whole list.
  scope.Entities.First([&check](const EntityRecord& one) {
    check(one);
    return false;
  });
}

}  // namespace world
