#pragma once

#include <array>
#include <span>
#include <string_view>

#include "dice/player.h"

namespace dice {

// Something that a player in the world may do, one row each. Whoever builds a feature adds what it
// is for to its subject's rows in deeds/.
struct Deed {
  std::string_view Name;
  int Often;  // beside the others
  // With whatever the dice choose; false: there is nothing to do it with now.
  bool (*Do)(Player& player);
};

std::span<const Deed> HandDeeds();       // fingers and keys, wherever they fall
std::span<const Deed> WindowDeeds();     // how they open and close
std::span<const Deed> ChoiceDeeds();     // options, keys, the layout of the screen
std::span<const Deed> LeaveDeeds();      // and thinking better of it
std::span<const Deed> WalkDeeds();       // the ways of the world
std::span<const Deed> TownDeeds();       // talks, shops, storages
std::span<const Deed> ErrandDeeds();     // what only some of the town do, and takes some steps
std::span<const Deed> ThingDeeds();      // bag and ground
std::span<const Deed> BelongingDeeds();  // what he wears and carries, each to its end
std::span<const Deed> CounterDeeds();    // at merchants and storekeepers
std::span<const Deed> BarDeeds();        // quick slots
std::span<const Deed> ActionDeeds();     // out of them: he sits, walks, greets
std::span<const Deed> FightDeeds();
std::span<const Deed> HuntDeeds();  // that go on by themselves
std::span<const Deed> ExchangeDeeds();
std::span<const Deed> StallDeeds();    // also while their keeper sleeps
std::span<const Deed> MeetingDeeds();  // with whoever else is there
std::span<const Deed> ChatDeeds();
std::span<const Deed> AnswerDeeds();  // to what others ask
std::span<const Deed> BoardDeeds();   // and what others ask beside it
std::span<const Deed> PersonDeeds();  // with whom he has tapped
std::span<const Deed> PartyDeeds();
std::span<const Deed> GuildDeeds();
std::span<const Deed> GuildButtonDeeds();
std::span<const Deed> GroupButtonDeeds();  // of friends and parties
std::span<const Deed> FriendDeeds();
std::span<const Deed> AcademyDeeds();
std::span<const Deed> TradeDeeds();    // with whoever isn't there
std::span<const Deed> QuestDeeds();    // that he does by himself
std::span<const Deed> CompanyDeeds();  // whoever goes hunting with him
std::span<const Deed> PetDeeds();
std::span<const Deed> GrowthDeeds();  // and whatever else he does with himself

inline constexpr std::array DeedRows{
    HandDeeds,   WindowDeeds,   ChoiceDeeds,    LeaveDeeds,   WalkDeeds,        TownDeeds,
    ErrandDeeds, ThingDeeds,    BelongingDeeds, CounterDeeds, BarDeeds,         FightDeeds,
    HuntDeeds,   ExchangeDeeds, StallDeeds,     MeetingDeeds, ChatDeeds,        AnswerDeeds,
    BoardDeeds,  PersonDeeds,   PartyDeeds,     GuildDeeds,   GuildButtonDeeds, GroupButtonDeeds,
    FriendDeeds, AcademyDeeds,  TradeDeeds,     QuestDeeds,   CompanyDeeds,     PetDeeds,
    GrowthDeeds, ActionDeeds,
};

}  // namespace dice
