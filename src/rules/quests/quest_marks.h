#pragma once

#include <vector>

#include "rules/quests/quests.h"

// Signs on the map and over heads.
namespace rules {

// Who waits for the character, and where his goals lie. Of people only their kind and their usual
// place are known here: whoever sees them adds their ids.
std::vector<net::QuestMapMark> QuestMarks(const net::OwnCharacterState& own, const Tables& tables);
bool SameMarks(const std::vector<net::QuestMapMark>& some,
               const std::vector<net::QuestMapMark>& others);

}  // namespace rules
