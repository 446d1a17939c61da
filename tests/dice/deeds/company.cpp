/*
 * Gives the hunt company: one deed fills its settings with random choices, and the others have a
 * friend or the world do something to him through chat lines that begin with "!". Nothing is
 * expected of these deeds afterwards. They bring about situations in which the other deeds and the
 * hunt have to go on.
 */
#include <fmt/format.h>

#include "automation/hunt/hunt_settings.h"
#include "dice/deeds.h"

namespace dice {
namespace {

// As the hunt's window has it set.
bool PlanCompany(Player& player) {
  auto& settings = player.Get<automation::HuntSettings>();
  // Works on a copy and adopts it whole at the end, so fields that aren't set here keep their
  // values and the settings change in one go.
  automation::MacroExtras extras = settings.Extras();
  // Gives 0 to below - 1, which is why counts that must not be 0 add one: the lure's Count is 1 to
  // 10.
  const auto any = [&player](int below) { return player.Dice.Integer(0, below); };
  extras.Follow = {.On = player.OneIn(2), .ByName = player.OneIn(3), .Name = "Isolde"};
  extras.Lure = {.On = player.OneIn(2), .Count = 1 + any(10)};
  extras.KillSteal = {.On = player.OneIn(2), .Window = 1 + any(60)};
  extras.Alerts.On = player.OneIn(2);
  for (int& deed : extras.Alerts.Actions) deed = any(4);
  extras.Stats = {.On = player.OneIn(2), .Plan = any(3), .Strength = any(11), .Intellect = any(11)};
  extras.SkillUp.On = player.OneIn(2);
  // Cleared first, or the goals would pile up with each call; now there is at most one mastery and
  // one skill.
  extras.SkillUp.Goals.clear();
  if (const auto* mastery = player.Any(player.Own().Masteries))
    extras.SkillUp.Goals.push_back({.Mastery = true, .Id = mastery->Mastery, .Level = any(60)});
  if (const std::uint32_t* skill = player.Any(player.Own().Skills))
    extras.SkillUp.Goals.push_back({.Mastery = false, .Id = *skill, .Level = any(12)});
  extras.Avoid.clear();
  if (player.OneIn(3)) extras.Avoid.emplace_back("Crag Ram");
  extras.Statistics = player.OneIn(2);
  player.With =
      fmt::format("follow {} lure {} stats {}", extras.Follow.On, extras.Lure.On, extras.Stats.On);
  settings.Adopt(std::move(extras));
  settings.Adopt(automation::AutoPartySettings{.On = player.OneIn(2),
                                               .Names = {"Isolde", "Piers"},
                                               .AcceptFrom = any(3),
                                               .InviteNames = player.OneIn(2),
                                               .Leader = player.OneIn(4) ? "Isolde" : ""});
  return true;
}

bool FriendActs(Player& player) {
  constexpr const char* Deeds[] = {"fight",         "fight",  "saddle", "walk 300 200",
                                   "walk -400 100", "master", "vanish", "travel 6600 1052"};
  player.With = *player.Any(Deeds);
  player.Say("!as Isolde " + player.With);
  return true;
}

// Of which he may want to be warned.
bool SomethingBefallsHim(Player& player) {
  const std::string& own = player.Own().Name;
  const std::string orders[] = {"!as Isolde whisper " + own + " Hello!", "!as Isolde fight " + own,
                                "!monster 1982 900 0", "!person [GM]Orla 90",
                                fmt::format("!hurt {}", player.Own().MaxHp * 85 / 100)};
  player.With = *player.Any(orders);
  player.Say(player.With);
  return true;
}

constexpr Deed Rows[] = {{"plan company", 5, PlanCompany},
                         {"a friend acts", 12, FriendActs},
                         {"something befalls him", 6, SomethingBefallsHim}};

}  // namespace

std::span<const Deed> CompanyDeeds() {
  return Rows;
}

}  // namespace dice
