/*
 * Applies news about growth to the own character, and registers its messages together with those
 * for withdrawal and revival. ApplyExperience settles skill experience itself and leaves level and
 * experience to MoveExperience, which goes through the level table step by step; an entry of 0
 * there stops the walk.
 */
#include "net/records/growth.h"

#include <algorithm>
#include <limits>

#include "net/records/own_character.h"
#include "net/records/revival.h"
#include "net/records/withdrawal.h"
#include "net/session/opcode_rows.h"

namespace net {

int MoveExperience(std::uint8_t& level, std::uint64_t& exp, std::int64_t change,
                   const RecordTables& tables) {
  const int before = level;
  if (change < 0) {
    // Negated as unsigned, since the lowest 64-bit value has no positive counterpart.
    std::uint64_t lost = 0 - static_cast<std::uint64_t>(change);
    // If level 4 needs 80, losing 50 at level 5 with 30 leaves 20 to take from a full 80: level 4
    // with 60, and the answer is -1.
    while (lost > exp && level > 1 && tables.ExperienceOf(level - 1) > 0) {
      lost -= exp;
      exp = tables.ExperienceOf(--level);
    }
    // At level 1 the loss may be more than there is; exp then stops at 0 instead of wrapping
    // around.
    exp -= std::min(lost, exp);
    return level - before;
  }
  exp += static_cast<std::uint64_t>(change);
  // With the same 80, gaining 50 at level 4 with 60 makes 110, so level 5 begins with 30.
  for (std::uint64_t need; (need = tables.ExperienceOf(level)) > 0 && exp >= need;) {
    if (tables.ExperienceOf(level + 1) == 0) break;  // the last one: it only fills up
    exp -= need;
    ++level;
  }
  return level - before;
}

void ApplyMastery(OwnCharacterState& own, const MasteryAnswer& answer) {
  if (!answer.Result.Done()) return;
  // A mastery that isn't in the list is not added.
  for (MasteryLevel& known : own.Masteries)
    if (known.Mastery == answer.Mastery) known.Level = answer.Level;
}

void ApplyExperience(OwnCharacterState& own, const ExpChangeRecord& change,
                     const RecordTables& tables) {
  constexpr std::int64_t MostSkillExp = std::numeric_limits<std::uint32_t>::max();
  // The change is clamped before the sum as well, or a huge one could overflow the 64 bits.
  const std::int64_t skill =
      std::clamp(change.SkillExperience, -MostSkillExp, MostSkillExp) + own.SkillExp;
  own.SkillExp = static_cast<std::uint32_t>(std::clamp<std::int64_t>(skill, 0, MostSkillExp));
  // Losing levels leaves HighestLevel as it was.
  if (MoveExperience(own.Level, own.Exp, change.Experience, tables) > 0)
    own.HighestLevel = std::max(own.HighestLevel, own.Level);
}

void AddGrowthRows(OpcodeTable& table) {
  table.Request<RaiseStat>({0x8220, "RaiseStat", InWorld});
  table.Request<LearnSkill>({0x8221, "LearnSkill", InWorld});
  table.Event<SkillLearned>({0x4221, "SkillLearned", InWorld});
  table.Request<RaiseMastery>({0x8222, "RaiseMastery", InWorld});
  table.Event<MasteryRaised>({0x4222, "MasteryRaised", InWorld});
  table.Event<ExpChanged>({0x4289, "ExpChanged", InWorld});
  table.Request<WithdrawSkill>({0x7202, "WithdrawSkill", InWorld});
  table.Event<SkillWithdrawn>({0xB202, "SkillWithdrawn", InWorld});
  table.Request<WithdrawMastery>({0x7203, "WithdrawMastery", InWorld});
  table.Event<MasteryWithdrawn>({0xB203, "MasteryWithdrawn", InWorld});
  table.Event<WithdrawalOffered>({0x3204, "WithdrawalOffered", InWorld});
  table.Event<SkillsWindowFlags>({0x4288, "SkillsWindowFlags", InWorld});
  table.Event<StateSound>({0x428A, "StateSound", InWorld});
  table.Event<ReviveOption>({0x428B, "ReviveOption", InWorld});
  table.Request<ReviveChoice>({0x8226, "ReviveChoice", InWorld});
  table.Event<ResurrectionOffered>({0x428C, "ResurrectionOffered", InWorld});
  table.Request<AnswerResurrection>({0x8227, "AnswerResurrection", InWorld});
}

}  // namespace net
