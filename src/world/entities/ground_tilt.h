#pragma once

#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

struct EntitySettings;

// Bodies lean with the ground below them. Says how, before they are put into their places.
class GroundTilt final : public EntityService {
 public:
  GroundTilt(EntityScope& scope, const EntitySettings& settings)
      : scope_(scope), settings_(settings) {}

  void Came(EntityRecord& entity) override;
  void LateShow(double now, float seconds) override;

 private:
  void Follow(EntityRecord& entity, double now) const;
  static void Log(EntityRecord& entity, double now);

  EntityScope& scope_;
  const EntitySettings& settings_;
};

}  // namespace world
