#pragma once

#include <cstdint>
#include <string_view>

#include "net/records/growth.h"
#include "net/records/withdrawal.h"

namespace gamedata {
struct ObjectRow;
struct SkillRow;
}  // namespace gamedata

// What a character may learn, and what it costs. The practice server decides by it, and so does the
// client where there is no server.
namespace rules {

class Tables;

// Refusals, as the game messages of learning know them.
inline constexpr std::uint16_t NotEnoughPoints = 2, NeedsMore = 3, LevelBeforeFirst = 4,
                               PotionMissing = 5, StillNeeded = 6, TooLittleGold = 7;

// An answer, and the skill points that it takes when it is done.
template <class Answer>
struct Priced {
  Answer Message;
  std::uint32_t Points = 0;
};
Priced<net::SkillLearned> PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                                     const net::LearnSkill& wish);
Priced<net::MasteryRaised> PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                                      const net::RaiseMastery& wish);

// Of a skill, whichever of its levels the row is; 0: it isn't known.
int KnownLevel(const net::OwnCharacterState& own, const Tables& tables,
               const gamedata::SkillRow& skill);
int MasteryLevelOf(const net::OwnCharacterState& own, std::uint32_t mastery);
// One level of a skill is known at a time; 0: it is forgotten.
void SetKnownLevel(net::OwnCharacterState& own, const Tables& tables,
                   const gamedata::SkillRow& skill, int level);

// An answer, the points that come back, and what that costs.
template <class Answer>
struct TakenBack {
  Answer Message;
  std::uint32_t Points = 0;
  std::uint64_t Gold = 0;
  std::uint8_t PotionSlot = 0;
};
TakenBack<net::SkillWithdrawn> PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                                          const net::WithdrawSkill& wish);
TakenBack<net::MasteryWithdrawn> PlanAnswer(const net::OwnCharacterState& own, const Tables& tables,
                                            const net::WithdrawMastery& wish);
// Drunk for it; what an NPC wants for the same is no potion.
bool TakesSkillsBack(const gamedata::ObjectRow& item);
inline constexpr std::string_view PriceOfOffer = "ITEM_QSP_ALL_POTION_1_01";

}  // namespace rules
