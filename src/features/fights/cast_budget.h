#pragma once

#include <cstdint>
#include <limits>
#include <vector>

#include "combat/effects/cast_effects.h"

namespace engine {
class Clocks;
}
namespace options {
class OptionsStore;
}
namespace world {
class EntityManager;
}

namespace features {

// How much is shown of each one's skills: what the player wants to see, and where many fight, less
// of those who do so farther away. The own ones, the target's and the party's are always in full.
class CastBudget {
 public:
  static constexpr std::size_t InFull = 16, Coarsely = 24;  // the nearest, and those behind them

  CastBudget(const world::EntityManager& registry, options::OptionsStore& options,
             const engine::Clocks& time)
      : registry_(registry), options_(options), time_(time) {}

  bool On = true;  // false: a crowd takes nothing from anybody, as films want it

  combat::CastDetail DetailOf(std::uint32_t casterId);  // who begins something now

 private:
  struct Fighter {
    std::uint32_t Id;
    double Since;  // game time of his last cast
  };
  static constexpr float Everywhere = std::numeric_limits<float>::max();
  combat::CastDetail Wanted(std::uint32_t casterId) const;
  void Remember(std::uint32_t casterId);
  void LookAround();
  float AwayFromOwn(std::uint32_t id) const;  // squared

  const world::EntityManager& registry_;
  options::OptionsStore& options_;
  const engine::Clocks& time_;
  std::vector<Fighter> fighters_;
  std::vector<float> away_;
  double looksAgain_ = 0;
  int players_ = 0;  // besides the own one
  float fullWithin_ = Everywhere, coarseWithin_ = Everywhere;
};

}  // namespace features
