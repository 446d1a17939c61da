#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>

#include "net/records/movement.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

// Where the servers say that everybody goes, in points of the loaded world. Others walk there by
// themselves, a little faster when they are late.
class MovementSync final : public EntityService {
 public:
  explicit MovementSync(EntityScope& scope) : scope_(scope) {}

  void ApplyMovement(const net::MovementRecord& moved);
  void ApplyEntityStop(const net::EntityStopRecord& stopped);
  void ApplyPositionCorrection(const net::EntityStopRecord& placed);
  void ApplyTurn(const net::EntityTurned& turned);
  void ApplySpeedChange(std::uint32_t uniqueId, float walkSpeed, float runSpeed);

  void SetSpeedFactor(std::uint32_t uniqueId, float factor) { speedFactors_[uniqueId] = factor; }
  float GetSpeedFactor(std::uint32_t uniqueId) const;

  // May be on its way already.
  void Came(EntityRecord& entity) override;
  // Everybody walks and turns on.
  void Step(double now, float seconds) override;
  void LateStep(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override { speedFactors_.erase(uniqueId); }

  // How much faster somebody goes who is late.
  static float SpeedScaleFor(engine::Vec3 position, std::optional<engine::Vec3> source,
                             engine::Vec3 destination);

 private:
  Figure* FindMover(std::uint32_t uniqueId) const;  // null also when somebody carries it

  EntityScope& scope_;
  std::unordered_map<std::uint32_t, float> speedFactors_;
};

}  // namespace world
