#pragma once

#include <cstdint>
#include <vector>

#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

// Whoever rides sits in the saddle of his mount, wherever that goes and however it leans: others,
// who go where it goes, and the own character, whom it follows.
class Riders final : public EntityService {
 public:
  explicit Riders(const EntityScope& scope) : scope_(scope) {}

  // Somebody sits on it; also on the own one. It has no name of its own then.
  bool IsRiddenMount(std::uint32_t uniqueId) const;

  void LateStep(double now, float seconds) override;
  void LateShow(double now, float seconds) override;

 private:
  EntityRecord* MountOf(const EntityRecord& rider) const;  // null: he walks, or it isn't there yet
  static void Follow(EntityRecord& rider, const EntityRecord& mount);
  void SeatOwn(Figure& own);
  static void Seat(Figure& rider, const EntityRecord& mount);
  static void GetOff(Figure& rider);

  const EntityScope& scope_;
  std::vector<std::uint32_t> ridden_;  // as of the last frame
  bool ownSits_ = false;
};

}  // namespace world
