#pragma once

#include <cstddef>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "combat/effects/skill_effect_rows.h"
#include "gamedata/tables/text_table_reader.h"
#include "gamedata/text_arena.h"

namespace gamedata {
struct GameSnapshot;
}

namespace combat {

// What skills, states and events show on a body, as `skilleffect.txt` says. A line of "#" and a
// name opens a section and names its columns. Never changes once it's loaded.
class SkillEffectTable {
 public:
  SkillEffectTable() = default;
  explicit SkillEffectTable(const gamedata::GameSnapshot& data);

  // Where several files have the same set, that of the first one added holds.
  void Add(gamedata::TextTableReader file);
  // In the order of the file; empty for an unknown name.
  std::span<const SkillEffectSetRow> EffectSetRows(std::string_view name) const;
  // For bodies of this group; null when they have no motion of their own for that.
  const SkillMotionRow* MotionRow(std::string_view group, std::string_view name) const;
  const SkillLookRow* Look(std::string_view name) const;   // null: none
  const HitLightSpec* Light(std::string_view name) const;  // the same

 private:
  struct Rows {
    std::size_t First, Count;
  };
  void AddSets(std::vector<SkillEffectSetRow> added);

  gamedata::TextArena texts_;
  std::vector<SkillMotionRow> motions_;  // by name, like the next two
  std::vector<SkillLookRow> looks_;
  std::vector<HitLightSpec> lights_;
  std::vector<SkillEffectSetRow> rows_;  // those of one set stand together
  std::unordered_map<std::string_view, Rows> sets_;
};

}  // namespace combat
