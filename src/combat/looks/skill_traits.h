#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <unordered_map>

#include "combat/looks/body_tints.h"

namespace combat {

class SkillShows;
struct SkillEffectSetRow;

// What a lasting skill makes of whoever is under it.
struct SkillTraits {
  std::optional<PulsingTint> Tint;
  bool Freezes = false;
  bool Hides = false;                       // from everybody but his party
  bool Reveals = false;                     // whoever hides near him
  bool RevealsPlayers = false;              // the same, but no beasts
  float Scale = 0, ScaleSeconds = 0;        // 0: he keeps his size
  const SkillEffectSetRow* Hawk = nullptr;  // that sits above him; null: none
};

// Found once for each skill. Main thread only.
class SkillTraitsTable {
 public:
  explicit SkillTraitsTable(SkillShows& shows) : shows_(shows) {}

  const SkillTraits& Of(std::uint32_t skill);

 private:
  SkillTraits Find(std::uint32_t skill) const;

  SkillShows& shows_;
  int load_ = -1;  // of the game data
  std::unordered_map<std::uint32_t, SkillTraits> known_;
};

}  // namespace combat
