#pragma once

#include <cstdint>

#include "rules/quests/quests.h"

// How a quest ends.
namespace rules {

QuestMessages GiveUp(const net::OwnCharacterState& own, const Tables& tables, std::uint32_t quest);

struct QuestReward {
  QuestMessages Messages;       // one refusal, or what is given and taken
  std::int64_t Experience = 0;  // last of all: it may raise his level
};
QuestReward PlanReward(const net::OwnCharacterState& own, const Tables& tables,
                       const net::ChooseQuestReward& wish);

}  // namespace rules
