#pragma once

#include "net/records/spawn_record.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_settings.h"

namespace world {

class EntityStates;

// What the launch has asked to see of the registry, whatever the servers say.
class RegistryStaging {
 public:
  explicit RegistryStaging(const EntitySettings& settings) : settings_(settings) {}

  void Change(net::SpawnRecord& coming);
  void Step(EntityScope& scope, EntityStates& states);

 private:
  void FakeStates(const EntityScope& scope, EntityStates& states);

  const EntitySettings& settings_;
  bool guardNamed_ = false, statesFaked_ = false;
};

}  // namespace world
