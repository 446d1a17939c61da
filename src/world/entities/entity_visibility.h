#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/callback.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace options {
struct GameOptions;
}

namespace world {

// Who in view is drawn at all: some hide themselves, others the player does without. Looks at all
// of them four times a second. A service of the registry's.
class EntityVisibility final : public EntityService {
 public:
  using Options = std::function<const options::GameOptions&()>;
  EntityVisibility(EntityScope& scope, Options options)
      : scope_(scope), options_(std::move(options)) {}

  bool HideOthers = false;                       // nobody but oneself, the party and their pets
  bool HideObjects = false;                      // the same, while a key is held
  bool HideAllies = false, HideEnemies = false;  // players of one side, with their pets
  engine::Callback<bool(const net::SpawnRecord& player)> IsEnemy;
  // Whoever is hidden can't stay selected, unless the own character is at him.
  engine::Callback<bool(std::uint32_t id)> StaysSelected;
  // 2 carries goods, 3 fights and grows, 4 picks up.
  engine::Callback<int(std::uint32_t refId)> CosKindOf;

  // As of the last look.
  bool IsEntityHidden(const net::SpawnRecord& entity) const;
  bool IsOwnEntity(const net::SpawnRecord& entity) const;
  void SnapshotEntities();

  void Step(double now, float seconds) override;
  void BodyCame(Figure& figure) override;

 private:
  bool IsUnwanted(const net::SpawnRecord& entity) const;  // by the player's options
  bool IsPetHidden(const net::SpawnRecord& pet) const;
  bool IsOther(const net::SpawnRecord& entity) const;
  bool IsOnHiddenSide(const net::SpawnRecord& entity) const;
  void FindRides();
  void ChooseShownPlayers();

  struct Candidate {
    float Distance;
    std::size_t Arrival;
    const EntityRecord* Player;
  };
  // Looked at anew so often, a list that keeps its memory is cheaper than a set.
  class Ids {
   public:
    void Clear() { sorted_.clear(); }
    void Add(std::uint32_t id);
    bool Has(std::uint32_t id) const;

   private:
    std::vector<std::uint32_t> sorted_;
  };
  EntityScope& scope_;
  Options options_;
  double next_ = 0;
  Ids ridden_, partyRides_, hiddenPlayers_, hiddenRides_;
  std::vector<Candidate> candidates_;
};

}  // namespace world
