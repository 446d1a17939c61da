#pragma once

#include <cstdint>
#include <unordered_map>

#include "world/entities/entity_service.h"

namespace net {
enum class EntityKind : std::uint32_t;
}
namespace world {
class EntityManager;
}

namespace combat {

class SkillTraitsTable;

// How somebody who may hide shows to the player.
enum class LookMode : std::uint8_t { Normal, SeenThrough, Hidden };
struct LookFacts {
  net::EntityKind Kind{};
  bool Hides = false;
  bool Reveals = false, RevealsPlayers = false;  // the player's own skills
  float Distance = 0;
  bool IsFriend = false;  // of the party, or himself
};
LookMode LookModeFor(const LookFacts& facts);

// What states and lasting skills do to bodies besides what shows on them: who is frozen stays as he
// is, some grow, others hide. Joined to the registry of entities; main thread only.
class BodyChanges final : public world::EntityService {
 public:
  BodyChanges(world::EntityManager& registry, SkillTraitsTable& traits)
      : registry_(registry), traits_(traits) {}

  void Step(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override { resized_.erase(uniqueId); }

 private:
  void Resize(const world::Figure& figure, std::uint32_t skill);

  world::EntityManager& registry_;
  SkillTraitsTable& traits_;
  std::unordered_map<std::uint32_t, std::uint32_t> resized_;  // whom which skill makes larger
};

}  // namespace combat
