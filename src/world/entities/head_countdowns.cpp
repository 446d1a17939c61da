/*
 * Keeps for each id the real time at which its countdown ends, and works out the whole seconds
 * left when asked.
 */
#include "world/entities/head_countdowns.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"

namespace world {

void HeadCountdowns::Start(std::uint32_t uniqueId, int seconds) {
  if (seconds < 1)
    ends_.erase(uniqueId);
  else
    ends_[uniqueId] = time_.RealTime() + seconds;
}

int HeadCountdowns::SecondsLeft(std::uint32_t uniqueId) const {
  if (ends_.empty()) return 0;
  const auto found = ends_.find(uniqueId);
  if (found == ends_.end()) return 0;
  constexpr double Rounding = 1e-3;  // else ten seconds may begin with an eleventh
  // With 10.0004 left this gives 10, with 0.5 it gives 1, and 0 once the end has passed.
  return static_cast<int>(std::max(0.0, std::ceil(found->second - time_.RealTime() - Rounding)));
}

void HeadCountdowns::Came(EntityRecord& entity) {
  if (entity.Spawn.HeadCountdown > 0) Start(entity.UniqueId(), entity.Spawn.HeadCountdown);
}

}  // namespace world
