#pragma once

#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/selection.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

class MovementSync;

// Life, health and abnormal states, as the servers announce them; also those of the own character.
class EntityStates final : public EntityService {
 public:
  EntityStates(EntityScope& scope, MovementSync& movement) : scope_(scope), movement_(movement) {}

  struct States {
    std::uint32_t Bits = 0;
    std::vector<std::uint8_t> Levels;  // one for each set bit, the lowest first
  };

  void ApplyEntityState(const net::EntityStateRecord& state);
  void PutStates(std::uint32_t uniqueId, States states);
  void Apply(const net::EntityStateChanged& change);
  void Apply(const net::NpcSelectAnswer& selected);  // whoever fights shows how it feels
  // What others are under the influence of; the session keeps the own buffs.
  void Apply(const net::BuffBegan& buff);
  void Apply(const net::BuffEnded& ended);

  std::uint32_t BitsOf(std::uint32_t uniqueId) const;
  // How strong the state of this one bit is; 0 without it.
  std::uint8_t GetEntityStateLevel(std::uint32_t uniqueId, std::uint32_t bit) const;

  // The bits before and now.
  std::function<void(std::uint32_t uniqueId, std::uint32_t before, std::uint32_t now)> OnChange;

  void Came(EntityRecord& entity) override;
  void Forget(std::uint32_t uniqueId) override { states_.erase(uniqueId); }

 private:
  void ShowLife(EntityRecord& entity, bool alive);

  EntityScope& scope_;
  MovementSync& movement_;
  std::unordered_map<std::uint32_t, States> states_;
  bool ownDeathShown_ = false;
};

}  // namespace world
