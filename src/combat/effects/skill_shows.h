#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "combat/effects/skill_effect_table.h"

namespace gamedata {
struct SkillRow;
}
namespace world {
class ModelStore;
}

namespace combat {

// What one skill looks like on one kind of body. Its rows live until the game data are read anew.
struct SkillShow {
  const SkillMotionRow* Motion = nullptr;   // null: the plain stroke
  std::span<const SkillEffectSetRow> Rows;  // of all phases and blows
  int Hits = 0;                             // that the rows tell of; 0: none

  // What brings the n-th blow through the air; null: it falls by itself.
  const SkillEffectSetRow* FlightOf(int number, EffectPhase phase = EffectPhase::Shot) const;
};

// The table of effects, and what each skill takes from it, found once. Part of the
// `SkillEffectPlayer`.
class SkillShows {
 public:
  explicit SkillShows(const world::ModelStore& models) : models_(models) {}

  const SkillEffectTable& Table();      // of the game data as they are now
  int Loads() const { return loads_; }  // of it; rows from an earlier one are gone

  SkillShow Of(std::string_view group, const gamedata::SkillRow& skill);
  const gamedata::SkillRow* Skill(std::uint32_t id) const;  // null: unknown
  // The one whose look this one has, and whose times: all levels of a skill share it.
  const gamedata::SkillRow& PlayedSkillRow(const gamedata::SkillRow& skill) const;
  const SkillLookRow* LookOf(const gamedata::SkillRow& skill);  // null: it has none
  // Of a chain that begins with another skill.
  bool IsLaterStep(const gamedata::SkillRow& skill);

 private:
  struct Found {
    std::string Group;
    SkillShow Show;
  };
  SkillShow Find(std::string_view group, const gamedata::SkillRow& skill) const;

  const world::ModelStore& models_;
  SkillEffectTable table_;
  const void* tableOf_ = nullptr;  // the game data
  int loads_ = 0;
  std::unordered_map<std::uint32_t, std::uint32_t> before_;  // in chains: which one leads to this
  std::unordered_map<std::uint32_t, std::vector<Found>> found_;  // by skill
};

}  // namespace combat
