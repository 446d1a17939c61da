#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "hud/kit/info_lines.h"

namespace gamedata {
class GameDataContext;
struct SkillRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
}

namespace features {

// What tips say of skills, and how a skill's levels are found. Owned by the app; main thread only.
class SkillInfo {
 public:
  using Skill = gamedata::SkillRow;
  explicit SkillInfo(const gamedata::GameDataContext& data) : data_(data) {}

  // Null when there is none.
  const Skill* SkillByIdAndLevel(std::uint32_t group, int level);
  const Skill* NextSkillLevelRow(const Skill& skill, int level);

  // All about it, with what the character lacks for it; `own` may be null.
  std::vector<hud::InfoLine> SkillInfoLines(const Skill& skill, const net::OwnCharacterState* own);
  // Name, description and effects: for buffs and the skills of others.
  std::vector<hud::InfoLine> SkillTipLines(const Skill& skill) const;

  // What this level does and takes, and what it needs, for whoever sets two beside each other.
  std::vector<hud::InfoLine> LevelLines(const Skill& skill) const;
  std::vector<hud::InfoLine> NeedLines(const Skill& skill, const net::OwnCharacterState& own);

 private:
  void AddFigures(std::vector<hud::InfoLine>& lines, const Skill& skill) const;
  void AddEffects(std::vector<hud::InfoLine>& lines, const Skill& skill) const;
  void AddNeeds(std::vector<hud::InfoLine>& lines, const Skill& skill,
                const net::OwnCharacterState& own);

  const gamedata::GameDataContext& data_;
  std::uint32_t generation_ = 0;
  std::unordered_map<std::uint64_t, const Skill*> levels_;  // by group and level
};

}  // namespace features
