#pragma once

#include <cstdint>
#include <limits>
#include <unordered_map>

#include "engine/core/handle.h"
#include "engine/core/object.h"
#include "world/entities/body_tilt.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

struct EntitySettings;

// Bodies lean with the ground until the next frame puts them upright into their places: until then
// somebody may ask for the picture of this one.
class GroundTilt final : public EntityService {
 public:
  GroundTilt(EntityScope& scope, const EntitySettings& settings)
      : scope_(scope), settings_(settings) {}

  void LateStep(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override { tilts_.erase(uniqueId); }

 private:
  struct TiltEntry {
    BodyTiltState State;
    engine::Handle<engine::Object> Node;
    std::uint32_t Creep = 0;
    engine::Vec3 LastPosition{0};
    float LastYaw = std::numeric_limits<float>::quiet_NaN();
    double NextLogAt = 0;
  };
  std::uint32_t TiltCreepOf(const EntityRecord& entity) const;
  TiltEntry& EntryOf(const EntityRecord& entity, std::uint32_t creep);
  void Follow(TiltEntry& entry, const EntityRecord& entity, float seconds) const;
  static void Log(TiltEntry& entry, const EntityRecord& entity, double now);

  EntityScope& scope_;
  const EntitySettings& settings_;
  std::unordered_map<std::uint32_t, TiltEntry> tilts_;
};

}  // namespace world
