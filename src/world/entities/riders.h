#pragma once

#include <cstdint>
#include <vector>

#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

// Whoever rides sits in the saddle of his mount, wherever that goes and however it leans. The own
// character isn't among them: he is seated by himself.
class Riders final : public EntityService {
 public:
  explicit Riders(const EntityScope& scope) : scope_(scope) {}

  // Somebody sits on it; also on the own one. It has no name of its own then.
  bool IsRiddenMount(std::uint32_t uniqueId) const;

  void LateStep(double now, float seconds) override;

 private:
  static void Seat(EntityRecord& rider, const EntityRecord& mount);
  static void GetOff(EntityRecord& rider);

  const EntityScope& scope_;
  std::vector<std::uint32_t> ridden_;  // as of the last frame
};

}  // namespace world
