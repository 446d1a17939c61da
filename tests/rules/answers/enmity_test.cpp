/*
 * Runs one table of encounters through MayAttack, which judges two sides and what lies between
 * them, and compares the verdicts.
 */
#include "rules/enmity.h"

#include <gtest/gtest.h>

namespace rules {
namespace {

TEST(Enmity, IsDecidedByWhatBothSidesShow) {
  constexpr Side Monster{.Kind = net::EntityKind::Monster}, Npc{.Kind = net::EntityKind::Npc};
  constexpr auto No = Verdict::No, Yes = Verdict::Yes, TooYoung = Verdict::TooYoung;
  // The lowest level tested that may attack by force; one less gives TooYoung, while a cape makes
  // level 1 enough.
  constexpr std::uint8_t Grown = 20;
  // A side's numbers are its level, team, cape and job in that order; the names show jobs 1, 2 and
  // 3 to be trader, thief and hunter. Cape 5 counts as a cape and 6 doesn't, so 2 against 6 gives
  // No though they differ.
  const struct {
    const char* Name;
    Side Own, Other;
    Enmity Between;
    Verdict Expected;
  } cases[] = {
      {"strangers", {Grown}, {}, {}, No},
      {"strangers, by force", {Grown}, {}, {.Force = true}, Yes},
      {"too young for that", {Grown - 1}, {}, {.Force = true}, TooYoung},
      {"young, with a cape", {1, NoTeam, 2}, {1, NoTeam, 5}, {}, Yes},
      {"one cape", {Grown, NoTeam, 2}, {1, NoTeam, 2}, {}, No},
      {"no such cape", {Grown, NoTeam, 2}, {1, NoTeam, 6}, {}, No},
      {"one team, even by force", {Grown, 1}, {1, 1}, {.Force = true}, No},
      {"two teams", {Grown, 1}, {1, 2}, {}, Yes},
      {"somebody without a team", {Grown, 1}, {}, {}, No},
      {"thief and trader", {Grown, NoTeam, 0, 2}, {1, NoTeam, 0, 1}, {}, Yes},
      {"hunter and thief", {Grown, NoTeam, 0, 3}, {1, NoTeam, 0, 2}, {}, Yes},
      {"hunter and trader", {Grown, NoTeam, 0, 3}, {1, NoTeam, 0, 1}, {}, No},
      {"guilds at war", {Grown}, {}, {.GuildWar = true}, Yes},
      {"who struck first", {Grown}, {}, {.RecentOpponent = true}, Yes},
      {"one party, whatever the capes", {Grown, NoTeam, 2}, {1, NoTeam, 5}, {.Party = true}, No},
      {"a monster", {1}, Monster, {}, Yes},
      {"people of the town", {Grown}, Npc, {.Force = true}, No},
  };
  for (const auto& one : cases)
    EXPECT_EQ(MayAttack(one.Own, one.Other, one.Between), one.Expected) << one.Name;
}

}  // namespace
}  // namespace rules
