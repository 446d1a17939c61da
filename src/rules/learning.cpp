#include "rules/learning.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/own_character.h"
#include "rules/tables.h"

namespace rules {

using gamedata::SkillRow;
using net::OwnCharacterState;

namespace {

int MasteryOf(const OwnCharacterState& own, std::uint32_t mastery) {
  const auto known = std::ranges::find(own.Masteries, mastery, &net::MasteryLevel::Mastery);
  return known == own.Masteries.end() ? 0 : known->Level;
}

// Of a group of skills that are levels of one; 0: none is known.
int LevelOf(const OwnCharacterState& own, const gamedata::ReferenceData& data,
            std::uint32_t group) {
  int highest = 0;
  for (const std::uint32_t id : own.Skills)
    if (const SkillRow* known = data.SkillById(id); known && known->Group == group)
      highest = std::max(highest, known->Level);
  return highest;
}

bool MeetsNeeds(const OwnCharacterState& own, const gamedata::ReferenceData& data,
                const SkillRow& skill) {
  for (std::size_t i = 0; i < skill.Masteries.size(); ++i)
    if (skill.Masteries[i] != 0 && MasteryOf(own, skill.Masteries[i]) < skill.MasteryLevels[i])
      return false;
  for (std::size_t i = 0; i < skill.RequiredGroups.size(); ++i) {
    const auto group = static_cast<std::uint32_t>(skill.RequiredGroups[i]);
    if (group != 0 && LevelOf(own, data, group) < std::max(1, skill.RequiredGroupLevels[i]))
      return false;
  }
  return true;
}

}  // namespace

Priced<net::SkillLearned> PlanAnswer(const OwnCharacterState& own, const Tables& tables,
                                     const net::LearnSkill& wish) {
  const auto refused = [](std::uint16_t code) {
    return Priced<net::SkillLearned>{{net::Result::Refused(code)}};
  };
  const SkillRow* skill = tables.Data().SkillById(wish.Skill);
  if (!skill || !MeetsNeeds(own, tables.Data(), *skill)) return refused(NeedsMore);
  const bool known = std::ranges::find(own.Skills, wish.Skill) != own.Skills.end();
  const auto price = known ? 0u : static_cast<std::uint32_t>(std::max(0, skill->SkillPoints));
  if (price > own.SkillPoints) return refused(NotEnoughPoints);
  return {{{}, wish.Skill}, price};
}

Priced<net::MasteryRaised> PlanAnswer(const OwnCharacterState& own, const Tables& tables,
                                      const net::RaiseMastery& wish) {
  const auto refused = [](std::uint16_t code) {
    return Priced<net::MasteryRaised>{{net::Result::Refused(code)}};
  };
  const auto known = std::ranges::find(own.Masteries, wish.Mastery, &net::MasteryLevel::Mastery);
  if (known == own.Masteries.end() || known->Level >= own.Level) return refused(NeedsMore);
  const int next = known->Level + 1;
  const auto price =
      static_cast<std::uint32_t>(std::max(0, tables.Data().Levels->SkillPoints(next)));
  if (price > own.SkillPoints) return refused(NotEnoughPoints);
  return {{{}, wish.Mastery, static_cast<std::uint8_t>(next)}, price};
}

}  // namespace rules
