#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/clock.h"
#include "net/records/entities.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

class EntityBodies;

// What players wear. A change waits until its models have been read, so that no frame does; then it
// is made on the body as it stands, or the body is made anew.
class EntityLooks final : public EntityService {
 public:
  EntityLooks(EntityScope& scope, ModelStore& models, EntityBodies& bodies,
              const engine::Clocks& time)
      : scope_(scope), models_(models), bodies_(bodies), time_(time) {}

  void Apply(const net::EntityLookRecord& look);
  void Apply(const net::WornItemChanged& change);
  // The list in the record is new.
  void ApplyLookChange(std::uint32_t uniqueId);
  // Reads what a coming change will need.
  void PrefetchLookTextures(const net::SpawnRecord& coming);

  void BodyCame(EntityRecord& entity) override;
  void Step(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  void Change(EntityRecord& entity);
  bool IsReady(const EntityRecord& entity) const;

  EntityScope& scope_;
  ModelStore& models_;
  EntityBodies& bodies_;
  const engine::Clocks& time_;
  std::vector<std::uint32_t> changing_;
};

}  // namespace world
