#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "combat/looks/hawk_follower.h"
#include "net/records/actions.h"
#include "world/entities/entity_service.h"

namespace world {
class EntityManager;
}

namespace combat {

class RowPlayer;
class SkillTraitsTable;

// The hawks that lasting skills send along with people; each stays as long as its skill, whatever
// becomes of its owner's body. Joined to the registry of entities; main thread only.
class Hawks final : public world::EntityService {
 public:
  Hawks(world::EntityManager& registry, SkillTraitsTable& traits, const RowPlayer& rows)
      : registry_(registry), traits_(traits), rows_(rows) {}

  // A blow of somebody's hawk lands.
  std::function<void(std::uint32_t owner, std::uint32_t skill, const net::HitRecord&)> Strikes;

  // The one that came with this token; without it nothing happens.
  void SendBuffHawk(std::uint32_t token, std::uint32_t target, std::uint32_t damage);
  std::size_t Count() const { return hawks_.size(); }

  void LateShow(double now, float seconds) override;
  void SightChanged(bool seen) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  struct Hawk {
    std::uint32_t Token, SkillId, OwnerId;
    std::unique_ptr<HawkFollower> Bird;  // null: its model can't be read
    bool Wanted = true;
  };
  void Look(const world::Figure& owner);

  world::EntityManager& registry_;
  SkillTraitsTable& traits_;
  const RowPlayer& rows_;
  std::vector<Hawk> hawks_;
};

}  // namespace combat
