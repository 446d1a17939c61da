/*
 * Plans what learning, raising and withdrawing would bring, without doing it: each PlanAnswer only
 * reads the character and returns a refusal or an answer with its price. The checks run in order
 * and the first that fails gives the code. Levels of one skill are rows of their own, which
 * AreOneSkill ties together; SetKnownLevel alone changes the list of known ones. Both withdrawals
 * sum up their points first and then let Price find the potion and reckon the gold.
 */
#include "rules/learning.h"

#include <algorithm>
#include <functional>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/tables/skill_table.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "rules/laid_out.h"
#include "rules/tables.h"

namespace rules {

using gamedata::SkillRow;
using net::OwnCharacterState;

namespace {

// The group number decides where `one` has it; with 0 the group codes are compared instead.
bool AreOneSkill(const SkillRow& one, const SkillRow& other) {
  return one.Group != 0 ? one.Group == other.Group : one.GroupCode == other.GroupCode;
}

// Hidden rows are passed over, so a level that only such a row has counts as missing. Callers have
// to expect null.
const SkillRow* RowOf(const gamedata::ReferenceData& data, const SkillRow& skill, int level) {
  for (const SkillRow& row : data.Skills->All())
    if (row.Level == level && !row.Hidden && AreOneSkill(row, skill)) return &row;
  return nullptr;
}

// Of a group of skills that are levels of one; 0: none is known.
int LevelOf(const OwnCharacterState& own, const gamedata::ReferenceData& data,
            std::uint32_t group) {
  // Only group numbers are compared here, without the fallback to GroupCode that KnownLevel has,
  // because needs name their groups by number.
  int highest = 0;
  for (const std::uint32_t id : own.Skills)
    if (const SkillRow* known = data.SkillById(id); known && known->Group == group)
      highest = std::max(highest, known->Level);
  return highest;
}

bool MeetsNeeds(const OwnCharacterState& own, const gamedata::ReferenceData& data,
                const SkillRow& skill) {
  // Masteries and MasteryLevels belong together by index; a mastery of 0 is an empty entry.
  for (std::size_t i = 0; i < skill.Masteries.size(); ++i)
    if (skill.Masteries[i] != 0 && MasteryLevelOf(own, skill.Masteries[i]) < skill.MasteryLevels[i])
      return false;
  for (std::size_t i = 0; i < skill.RequiredGroups.size(); ++i) {
    const auto group = static_cast<std::uint32_t>(skill.RequiredGroups[i]);
    // A need with level 0 still asks for level 1. Without the max, 0 < 0 would let somebody
    // through who doesn't know the skill at all.
    if (group != 0 && LevelOf(own, data, group) < std::max(1, skill.RequiredGroupLevels[i]))
      return false;
  }
  return true;
}

// What everything costs that is taken back; a refusal, or nothing.
template <class Answer>
std::uint16_t Price(const OwnCharacterState& own, const Tables& tables, std::uint32_t potion,
                    TakenBack<Answer>& back) {
  const gamedata::ObjectRow* row = tables.Data().ObjectById(potion);
  // A potion that lies in an exchange or a stall is passed over, and the next free one is taken.
  const auto held = std::ranges::find_if(own.Inventory, [&](const net::InventoryItem& item) {
    return item.RefId == potion && IsAtHand(own, item);
  });
  if (!row || held == own.Inventory.end() ||
      (!TakesSkillsBack(*row) && row->CodeName != PriceOfOffer))
    return PotionMissing;
  back.PotionSlot = held->Slot;
  // Needs the points to be summed already. It multiplies in 64 bits, since 3000 points at
  // 2,000,000 gold are 6,000,000,000, more than 32 bits hold.
  back.Gold = std::uint64_t{back.Points} *
              static_cast<std::uint64_t>(std::max(0, tables.Data().Levels->DropGold(own.Level)));
  return back.Gold > FreeGold(own) ? TooLittleGold : std::uint16_t{0};
}

bool AnyNeeds(const OwnCharacterState& own, const Tables& tables,
              const std::function<bool(const SkillRow&)>& needs) {
  return std::ranges::any_of(own.Skills, [&](std::uint32_t id) {
    const SkillRow* row = tables.Data().SkillById(id);
    return row && needs(*row);
  });
}

template <class Answer>
TakenBack<Answer> Refuse(std::uint16_t code) {
  TakenBack<Answer> refused;
  refused.Message.Result = net::Result::Refused(code);
  return refused;
}

}  // namespace

int MasteryLevelOf(const OwnCharacterState& own, std::uint32_t mastery) {
  const auto known = std::ranges::find(own.Masteries, mastery, &net::MasteryLevel::Mastery);
  return known == own.Masteries.end() ? 0 : known->Level;
}

// Should several levels of the skill stand in the list, the highest counts. Ids without a row are
// skipped.
int KnownLevel(const OwnCharacterState& own, const Tables& tables, const SkillRow& skill) {
  int highest = 0;
  for (const std::uint32_t id : own.Skills)
    if (const SkillRow* known = tables.Data().SkillById(id); known && AreOneSkill(*known, skill))
      highest = std::max(highest, known->Level);
  return highest;
}

// All levels of the skill go before the new one is added, which keeps it to one at a time. A level
// without a visible row adds nothing, so the skill is then forgotten as with 0.
void SetKnownLevel(OwnCharacterState& own, const Tables& tables, const SkillRow& skill, int level) {
  std::erase_if(own.Skills, [&](std::uint32_t id) {
    const SkillRow* known = tables.Data().SkillById(id);
    return known && AreOneSkill(*known, skill);
  });
  if (const SkillRow* row = level > 0 ? RowOf(tables.Data(), skill, level) : nullptr)
    own.Skills.push_back(row->Id);
}

// PriceOfOffer isn't among these names, which is why Price asks for it separately.
bool TakesSkillsBack(const gamedata::ObjectRow& item) {
  return item.CodeName == "ITEM_MALL_SKILL_RESTORATION_POTION" ||
         item.CodeName == "ITEM_QNO_RM_OLDWOMAN_2_02";
}

TakenBack<net::SkillWithdrawn> PlanAnswer(const OwnCharacterState& own, const Tables& tables,
                                          const net::WithdrawSkill& wish) {
  using Answer = net::SkillWithdrawn;
  const SkillRow* skill = tables.Data().SkillById(wish.Skill);
  const int known = skill ? KnownLevel(own, tables, *skill) : 0;
  // An unknown skill has known level 0, so any level from 0 up is refused here, before `skill` is
  // used below.
  if (wish.Level >= known) return Refuse<Answer>(NeedsMore);
  // Asks whether another skill would lose its footing. If it needs level 5 of this group, going
  // down to 5 is fine, but 4 is refused as 5 > 4. Group 0 is left out, or empty entries would
  // match it.
  const auto needs = [&](const SkillRow& other) {
    for (std::size_t i = 0; i < other.RequiredGroups.size(); ++i)
      if (static_cast<std::uint32_t>(other.RequiredGroups[i]) == skill->Group &&
          skill->Group != 0 && std::max(1, other.RequiredGroupLevels[i]) > wish.Level)
        return true;
    return false;
  };
  if (AnyNeeds(own, tables, needs)) return Refuse<Answer>(StillNeeded);
  TakenBack<Answer> back{{{}, wish.Skill, wish.Level}};
  // Gives back what the levels above the remaining one cost: from 5 down to 3 these are rows 4 and
  // 5. A level without a visible row gives nothing.
  for (int level = wish.Level + 1; level <= known; ++level)
    if (const SkillRow* row = RowOf(tables.Data(), *skill, level))
      back.Points += static_cast<std::uint32_t>(std::max(0, row->SkillPoints));
  // Comes after the loop, because the gold depends on back.Points.
  if (const std::uint16_t code = Price(own, tables, wish.Potion, back)) return Refuse<Answer>(code);
  return back;
}

TakenBack<net::MasteryWithdrawn> PlanAnswer(const OwnCharacterState& own, const Tables& tables,
                                            const net::WithdrawMastery& wish) {
  using Answer = net::MasteryWithdrawn;
  const int known = MasteryLevelOf(own, wish.Mastery);
  if (wish.Level >= known) return Refuse<Answer>(NeedsMore);
  // Every known skill is asked, whatever its group: one that needs this mastery at 30 forbids
  // going down to 29.
  const auto needs = [&](const SkillRow& skill) {
    for (std::size_t i = 0; i < skill.Masteries.size(); ++i)
      if (skill.Masteries[i] == wish.Mastery && skill.MasteryLevels[i] > wish.Level) return true;
    return false;
  };
  if (AnyNeeds(own, tables, needs)) return Refuse<Answer>(StillNeeded);
  TakenBack<Answer> back{{{{}, wish.Mastery, wish.Level}}};
  // Uses the same table that raising is charged by, so each step returns what it costs there. From
  // 10 down to 8 these are the costs of 9 and 10.
  for (int level = wish.Level + 1; level <= known; ++level)
    back.Points +=
        static_cast<std::uint32_t>(std::max(0, tables.Data().Levels->SkillPoints(level)));
  if (const std::uint16_t code = Price(own, tables, wish.Potion, back)) return Refuse<Answer>(code);
  return back;
}

Priced<net::SkillLearned> PlanAnswer(const OwnCharacterState& own, const Tables& tables,
                                     const net::LearnSkill& wish) {
  const auto refused = [](std::uint16_t code) {
    return Priced<net::SkillLearned>{{net::Result::Refused(code)}};
  };
  const SkillRow* skill = tables.Data().SkillById(wish.Skill);
  if (!skill || !MeetsNeeds(own, tables.Data(), *skill)) return refused(NeedsMore);
  const int level = KnownLevel(own, tables, *skill);
  // A skill already known at this level or a higher one is answered as a success at price 0, so a
  // repeated wish takes no points twice.
  const bool known = level >= skill->Level;
  // Levels can't be skipped as long as the one before has a visible row. With level 2 known, 4 is
  // refused if there is a row for 3; without that row it may be learned at once.
  if (!known && level + 1 < skill->Level && RowOf(tables.Data(), *skill, skill->Level - 1))
    return refused(LevelBeforeFirst);
  const auto price = known ? 0u : static_cast<std::uint32_t>(std::max(0, skill->SkillPoints));
  if (price > own.SkillPoints) return refused(NotEnoughPoints);
  return {{{}, wish.Skill}, price};
}

Priced<net::MasteryRaised> PlanAnswer(const OwnCharacterState& own, const Tables& tables,
                                      const net::RaiseMastery& wish) {
  const auto refused = [](std::uint16_t code) {
    return Priced<net::MasteryRaised>{{{net::Result::Refused(code)}}};
  };
  const auto known = std::ranges::find(own.Masteries, wish.Mastery, &net::MasteryLevel::Mastery);
  // The mastery must be in his list already, as raising adds none. It can't pass his own level
  // either: at level 20 a mastery of 20 is refused.
  if (known == own.Masteries.end() || known->Level >= own.Level) return refused(NeedsMore);
  const int next = known->Level + 1;
  const auto price =
      static_cast<std::uint32_t>(std::max(0, tables.Data().Levels->SkillPoints(next)));
  if (price > own.SkillPoints) return refused(NotEnoughPoints);
  return {{{{}, wish.Mastery, static_cast<std::uint8_t>(next)}}, price};
}

}  // namespace rules
