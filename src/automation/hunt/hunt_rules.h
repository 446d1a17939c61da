#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace automation {

// What a character may do by himself, by the numbers that the guard knows.
enum class HuntFeature : std::uint8_t {
  SkillUse = 1,
  Hunt,
  Potion,
  BuffScrolls,
  PetFilter,
  AutoParty,
  PartyBuffs,
  Alchemy,
  TownLoop,
  Stats,
  SkillUp,
  Alerts,
  KillSteal,
  Avoid,
  Follow,
  Lure,
  Statistics,
  SleepMode,
};
inline constexpr int HuntFeatures = static_cast<int>(HuntFeature::SleepMode);

// Why not.
enum class AutoHuntBlock : std::uint8_t { None, NotInWorld, SwitchedOff, Premium, Arena, JobMode };
std::string_view NameOf(AutoHuntBlock block);
std::string_view AutomationName(HuntFeature kind);  // in English

// `state`: as the guard has it: 0 off, 1 for everybody, 2 for premium; none: it has said nothing.
AutoHuntBlock PremiumRule(HuntFeature kind, std::optional<int> state, double premiumSeconds);
std::string_view RefusalKey(AutoHuntBlock block);  // of a text about what may not run
// Neither in the arena nor in a job's suit.
bool IsHunting(HuntFeature kind);

// Of something that lasts: true once, when it begins to hold; again only after it was over.
bool Begins(bool& known, bool holds, bool over);

}  // namespace automation
