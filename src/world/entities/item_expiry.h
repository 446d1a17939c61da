#pragma once

#include <cstdint>
#include <vector>

#include "world/entities/entity_service.h"

namespace world {

// Things on the ground that the server may never take away: each goes a while after its own time.
class ItemExpiry final : public EntityService {
 public:
  void Add(std::uint32_t uniqueId, std::int32_t decayMs, double now);
  // Looked up once a second at most; in order of arrival.
  std::vector<std::uint32_t> TakeExpired(double now);

  void Forget(std::uint32_t uniqueId) override;

 private:
  struct Thing {
    std::uint32_t UniqueId;
    double End;
  };
  std::vector<Thing> things_;
  double nextCheck_ = 0;
};

}  // namespace world
