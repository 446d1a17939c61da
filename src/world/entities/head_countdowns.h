#pragma once

#include <cstdint>
#include <unordered_map>

#include "world/entities/entity_service.h"

namespace engine {
class Clocks;
}

namespace world {

// Seconds that are counted down over somebody's head: until he has changed his cape, or a game
// takes him. They run on in the background.
class HeadCountdowns final : public EntityService {
 public:
  explicit HeadCountdowns(const engine::Clocks& time) : time_(time) {}

  void Start(std::uint32_t uniqueId, int seconds);  // below 1: ends it
  int SecondsLeft(std::uint32_t uniqueId) const;    // 0: none

  void Came(EntityRecord& entity) override;
  void Forget(std::uint32_t uniqueId) override { ends_.erase(uniqueId); }

 private:
  const engine::Clocks& time_;
  std::unordered_map<std::uint32_t, double> ends_;  // by the real clock
};

}  // namespace world
