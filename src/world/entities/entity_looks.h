#pragma once

#include <cstdint>
#include <string>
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
  // The names of the looks that running skills give somebody.
  std::vector<std::string> ListEntityBuffLooks(std::uint32_t uniqueId) const;

  void BodyCame(Figure& figure) override;
  void Step(double now, float seconds) override;
  void Show(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  struct Coming {
    std::uint32_t UniqueId;
    double NotBefore = 0;  // game time: something may take the place of what was taken off
    int Emptied = -1;      // that place; -1: none
  };
  Coming& ComingOf(std::uint32_t uniqueId);
  Figure* FindWearer(std::uint32_t uniqueId) const;  // null: nobody to dress
  bool ChangeModel(Figure& figure, std::uint32_t model) const;
  void FollowOwnState();
  void Change(Figure& wearer);
  bool IsReady(const net::SpawnRecord& look) const;

  EntityScope& scope_;
  ModelStore& models_;
  EntityBodies& bodies_;
  const engine::Clocks& time_;
  std::vector<Coming> changing_;
};

}  // namespace world
