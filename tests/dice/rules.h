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
std::span<const Rule> WordRules();
std::span<const Rule> DealRules();  // exchanges, stalls and the market
std::span<const Rule> PetRules();
std::span<const Rule> PeopleRules();  // who ask him, and how he meets them

inline constexpr std::array RuleRows{DraughtRules, WordRules, DealRules, PetRules, PeopleRules};

}  // namespace dice
