#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>

#include "combat/looks/body_tints.h"
#include "engine/core/event.h"
#include "world/entities/entity_service.h"

namespace engine {
class Clocks;
}
namespace world {
class EntityManager;
}

namespace combat {

class SkillEffectPlayer;
class StallWatch;

// What states, skills and berserk show on somebody for as long as he is under them: effects, a
// tint, and how fast he moves. It is worked out anew from all that is on him now, so nothing is
// left of what has ended. Joined to the registry of entities; main thread only.
class LastingLooks final : public world::EntityService {
 public:
  LastingLooks(world::EntityManager& registry, SkillEffectPlayer& effects,
               const engine::Clocks& time, StallWatch& watch);

  void Forget(std::uint32_t uniqueId) override { newest_.erase(uniqueId); }

 private:
  void AddEffects();
  void AddTints();
  void AddPaces();
  // Which tint shows: that of the newest state, else of the newest skill, else of berserk; 0: none.
  std::uint64_t TintWanted(const world::Figure& of);
  std::optional<PulsingTint> TintOf(std::uint64_t wanted);

  world::EntityManager& registry_;
  SkillEffectPlayer& effects_;
  const engine::Clocks& time_;
  StallWatch& watch_;
  std::unordered_map<std::uint32_t, int> newest_;  // state with a tint, by its bit
  engine::Subscription changed_;
};

}  // namespace combat
