#pragma once

#include <string_view>
#include <vector>

#include "rules/quests/quests.h"

namespace gamedata {
struct QuestGoalRow;
}

// What there is to do for a quest, and how far it has come.
namespace rules {

// As it is when it is taken.
net::QuestEntry BeginQuest(const net::OwnCharacterState& own, const Tables& tables,
                           const gamedata::QuestRow& quest);
// Of an open goal so much is done by now.
QuestMessages Advance(const net::QuestEntry& held, const Tables& tables,
                      const gamedata::QuestRow& quest, const gamedata::QuestGoalRow& goal,
                      int count);

// That has to be brought; 0: deeds are to be done.
std::uint32_t WantedThing(const Tables& tables, const gamedata::QuestGoalRow& goal);
// What the bag holds by now of the things that are wanted.
QuestMessages CountFinds(const net::OwnCharacterState& own, const Tables& tables);

// The first hunt that is open, and for whom; null: none.
const gamedata::QuestGoalRow* OpenHunt(const Tables& tables, const net::QuestEntry& held);
QuestMessages CountKill(const net::OwnCharacterState& own, const Tables& tables,
                        std::string_view monster);
// What such a monster has about it for somebody who looks for that; code names.
std::vector<std::string_view> FindsOf(const net::OwnCharacterState& own, const Tables& tables,
                                      std::string_view monster);

}  // namespace rules
