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
std::span<const Rule> WayRules();      // by the map, also over ferries
std::span<const Rule> MapRules();      // what both maps show, and the names of lands
std::span<const Rule> SessionRules();  // into the world and out of it
std::span<const Rule> ChoiceRules();   // options and the layout of the screen
std::span<const Rule> MessageRules();  // what the game tells and asks
std::span<const Rule> FightRules();
std::span<const Rule> GrowthRules();
std::span<const Rule> DeathRules();
std::span<const Rule> QuestRules();
std::span<const Rule> HuntRules();     // hunting by itself
std::span<const Rule> CompanyRules();  // whom he goes with, and how he grows
std::span<const Rule> NightRules();    // the dark screen, and what he is told of
std::span<const Rule> NewsRules();     // what others do, and what he is refused
std::span<const Rule> ChatRules();
std::span<const Rule> QuestionRules();       // that others ask him
std::span<const Rule> SecondThoughtRules();  // that he is asked himself
std::span<const Rule> GroupWindowRules();    // what the windows of his groups say
std::span<const Rule> BoardRules();          // where parties and academies look for people
std::span<const Rule> QuickSlotRules();
std::span<const Rule> WordRules();
std::span<const Rule> DealRules();  // exchanges, stalls and the market
std::span<const Rule> PetRules();
std::span<const Rule> PeopleRules();  // who ask him, and how he meets them

inline constexpr std::array RuleRows{
    DraughtRules, WayRules,       MapRules,   SessionRules,  ChoiceRules,        MessageRules,
    FightRules,   GrowthRules,    DeathRules, QuestRules,    HuntRules,          CompanyRules,
    NightRules,   NewsRules,      ChatRules,  QuestionRules, SecondThoughtRules, GroupWindowRules,
    BoardRules,   QuickSlotRules, WordRules,  DealRules,     PetRules,           PeopleRules};

}  // namespace dice
