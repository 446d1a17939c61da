#pragma once

#include <functional>
#include <utility>

#include "world/entities/entity_service.h"
#include "world/terrain/world_terrain.h"

namespace world {

// Tells the world which structures of a fortress stand as entities, and in what state they were
// when they went out of sight.
class StructureMarks final : public EntityService {
 public:
  // Answers null while no world is open.
  explicit StructureMarks(std::function<WorldTerrain*()> world) : world_(std::move(world)) {}

  void Came(EntityRecord& entity) override { Mark(entity, entity.UniqueId()); }
  void Leaves(EntityRecord& entity, bool) override { Mark(entity, 0); }

 private:
  void Mark(const EntityRecord& entity, std::uint32_t uniqueId) const {
    WorldTerrain* world = entity.Kind() == net::EntityKind::Structure ? world_() : nullptr;
    if (!world) return;
    const auto state = entity.Dead ? std::uint16_t{0} : entity.Spawn.StructureState;
    world->SetStructureMark(entity.Spawn.StructureEntryId, uniqueId, state);
  }

  std::function<WorldTerrain*()> world_;
};

}  // namespace world
