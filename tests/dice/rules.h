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
std::span<const Rule> HuntRules();     // hunting by itself
std::span<const Rule> TripRules();     // what a hunt does in town
std::span<const Rule> CompanyRules();  // whom he goes with, and how he grows
std::span<const Rule> NightRules();    // the dark screen, and what he is told of

inline constexpr std::array RuleRows{DraughtRules, HuntRules, TripRules, CompanyRules, NightRules};

}  // namespace dice
