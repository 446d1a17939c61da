/*
 * Turns the numbers of features and blocks into names, text keys and verdicts. It keeps no state
 * of its own: `PremiumRule` judges by the values passed in, `RefusalKey` picks the text for the
 * verdict, and `Begins` works on a flag that the caller holds.
 */
#include "automation/hunt/hunt_rules.h"

#include <utility>

namespace automation {

std::string_view NameOf(AutoHuntBlock block) {
  constexpr std::string_view Names[] = {"None",    "NotInWorld", "SwitchedOff",
                                        "Premium", "Arena",      "JobMode"};
  return Names[static_cast<std::size_t>(block)];
}

std::string_view AutomationName(HuntFeature kind) {
  // The numbers of `HuntFeature` start at 1, so `Hunt`, which is 2, reads entry 1, "Auto Hunt".
  // The names must stay in the order of the enum.
  constexpr std::string_view Names[HuntFeatures] = {
      "Skill use",   "Auto Hunt",    "Auto Potion", "Buff scrolls", "Pet Filter",    "Auto party",
      "Party buffs", "Auto alchemy", "Town loop",   "Auto stats",   "Skill-up plan", "Alerts",
      "Kill-steal",  "Avoid list",   "Follow",      "Lure",         "Statistics",    "Sleep mode"};
  return Names[static_cast<std::size_t>(kind) - 1];
}

AutoHuntBlock PremiumRule(HuntFeature kind, std::optional<int> state, double premiumSeconds) {
  constexpr int Off = 0, ForPremium = 2;
  if (state == Off) return AutoHuntBlock::SwitchedOff;
  // Without a word from the guard everything from `TownLoop` (9) upwards counts as premium, so a
  // new feature's number decides its default. State 1 passes even with 0 seconds left.
  const bool premium = state ? *state == ForPremium : kind >= HuntFeature::TownLoop;
  return premium && premiumSeconds <= 0 ? AutoHuntBlock::Premium : AutoHuntBlock::None;
}

std::string_view RefusalKey(AutoHuntBlock block) {
  return block == AutoHuntBlock::Premium ? "UIIT_STT_TORNVALE_MACRO_PREMIUM_NEEDED"
                                         : "HUNT_REFUSED";
}

bool IsHunting(HuntFeature kind) {
  using enum HuntFeature;
  return kind == Hunt || kind == Follow || kind == Lure;
}

bool Begins(bool& known, bool holds, bool over) {
  if (over) known = false;
  // `known` is set only while `holds` is true. If `over` and `holds` come together, it reports a
  // new beginning.
  return holds && !std::exchange(known, true);
}

}  // namespace automation
