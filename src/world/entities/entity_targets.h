#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/callback.h"
#include "rules/enmity.h"
#include "world/entities/entity_scope.h"

namespace world {

// Whom the target button goes for.
enum class TargetMode : std::uint8_t {
  Auto,  // enemy players, else monsters
  Monsters,
  Players,
};

struct TargetCandidate {
  std::uint32_t UniqueId = 0;
  int Priority = 0;  // 0: leaves us alone, 1: attacks us and is hurt, 2: attacks us
  float Distance = 0;
};
// The one after `selected`, around and around; the first when that isn't there. 0: none.
std::uint32_t NextTargetInList(std::span<const TargetCandidate> list, std::uint32_t selected);

// Whom the own character faces, who may come next, and who may be attacked. Part of the
// `EntityManager`.
class EntityTargets {
 public:
  static constexpr float ButtonRange = 400;

  explicit EntityTargets(EntityScope& scope) : scope_(scope) {}

  engine::Callback<TargetMode()> Mode;

  engine::Callback<void(std::uint32_t id)> TargetSelected;   // each time, also the same one again
  engine::Callback<void(std::uint16_t code)> AttackRefused;  // of a game message

  void SelectEntity(std::uint32_t id);  // also the own character; 0 or a stranger: nobody
  // Who was selected last and isn't now; 0: nobody. May be gone.
  std::uint32_t LatestTarget() const { return latest_[scope_.Selected == latest_[0] ? 1 : 0]; }

  // Alive, seen and near enough: the nearest first, whoever attacks us last.
  std::vector<TargetCandidate> FindNearbyEntities(engine::Vec3 point, float range,
                                                  bool players) const;
  std::uint32_t PickTargetInRange(float range) const;  // by the mode; 0: none

  bool MayAttack(std::uint32_t id, bool force) const;  // tells the player why not
  bool IsOpenTo(std::uint32_t id, bool force) const;   // the same, without a word
  // That word, as a game message; 0: there is none.
  std::uint16_t WhyNot(std::uint32_t id, bool force) const;
  // By all that is known of the two sides; `force`: whoever is a player is one.
  bool IsEnemy(const net::SpawnRecord& player, bool force = false) const;

 private:
  rules::Verdict Judge(std::uint32_t id, bool force) const;
  rules::Enmity EnmityWith(const net::SpawnRecord& other, bool force) const;

  EntityScope& scope_;
  std::uint32_t latest_[2]{0, 0};  // the newest first
};

}  // namespace world
