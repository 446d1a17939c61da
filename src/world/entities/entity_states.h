#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/selection.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

// Life, health and abnormal states, as the servers announce them; also those of the own character.
class EntityStates final : public EntityService {
 public:
  explicit EntityStates(EntityScope& scope) : scope_(scope) {}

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

  // Whose, the bits before, and now.
  engine::Event<std::uint32_t, std::uint32_t, std::uint32_t> Changed;
  // A blow is on its way to him, that has been told already but isn't seen yet.
  engine::Callback<bool(std::uint32_t uniqueId)> BlowIsComing;

  void Came(EntityRecord& entity) override;
  void BodyCame(Figure& figure) override { ShowState(figure); }
  void Step(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override;
  void Check() const;

 private:
  struct Dying {
    std::uint32_t UniqueId;
    double Latest;  // game time
  };
  void ShowLife(Figure& figure, bool alive);
  void ShowState(Figure& figure) const;

  EntityScope& scope_;
  std::unordered_map<std::uint32_t, States> states_;
  std::vector<Dying> dying_;  // with the blow that is coming
  double now_ = 0;
};

}  // namespace world
