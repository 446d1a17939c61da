#include "world/entities/item_expiry.h"

#include "world/entities/entity_tuning.h"

namespace world {

void ItemExpiry::Add(std::uint32_t uniqueId, std::int32_t decayMs, double now) {
  if (decayMs >= 1) things_.push_back({uniqueId, now + decayMs / 1000.0 + tuning::ExpiryGrace});
}

std::vector<std::uint32_t> ItemExpiry::TakeExpired(double now) {
  std::vector<std::uint32_t> expired;
  if (now < nextCheck_) return expired;
  nextCheck_ = now + tuning::ExpiryInterval;
  std::erase_if(things_, [&](const Thing& thing) {
    if (now < thing.End) return false;
    expired.push_back(thing.UniqueId);
    return true;
  });
  return expired;
}

void ItemExpiry::Forget(std::uint32_t uniqueId) {
  std::erase_if(things_, [&](const Thing& thing) { return thing.UniqueId == uniqueId; });
}

}  // namespace world
