#pragma once

#include <array>
#include <span>

#include "dice/witness.h"

namespace dice {

// What a player may count on of a feature, however it is built: judged by what he asks for, what he
// is told and what the server has, never by what the feature keeps. It is called once for each
// start of the client, and listens.
using Rule = void (*)(Witness& witness);

std::span<const Rule> DraughtRules();
std::span<const Rule> NewsRules();  // what others do, and what he is refused
std::span<const Rule> ChatRules();
std::span<const Rule> QuestionRules();       // that others ask him
std::span<const Rule> SecondThoughtRules();  // that he is asked himself
std::span<const Rule> GroupWindowRules();    // what the windows of his groups say
std::span<const Rule> BoardRules();          // where parties and academies look for people

inline constexpr std::array RuleRows{DraughtRules,       NewsRules,  ChatRules,       QuestionRules,
                                     SecondThoughtRules, BoardRules, GroupWindowRules};

}  // namespace dice
