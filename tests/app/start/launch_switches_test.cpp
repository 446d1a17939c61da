/*
 * Checks how the words of a command line are matched with the switches a program has announced,
 * for players and for developers. Rows are added first, then the moments are reached, and an
 * action gets its value once at its own moment. Asking for a name that was never added throws, so
 * each row must be added before it is asked for.
 */
#include "app/start/launch_switches.h"

#include <gmock/gmock.h>

#include "app/start/words.h"

namespace app {
namespace {

using testing::ElementsAre;

TEST(LaunchSwitchesTest, ActOnceAtTheirMomentAndOnlyForTheirBuild) {
  std::vector<std::string> calls;
  for (const SwitchFor known : {SwitchFor::Players, SwitchFor::Developers}) {
    calls.clear();
    LaunchSwitches switches({"-Fake", "7", "-flag", "-pk2dir", "here", "-last"}, known);
    const auto note = [&](const std::string& value) { calls.push_back(value); };
    switches.Add({.Name = "-fake", .At = SwitchMoment::HudBuilt, .Act = note});
    switches.Add({.Name = "-pk2dir", .For = SwitchFor::Players, .Act = note});
    // It is the last word and has no value, so its action does not run.
    switches.Add({.Name = "-last", .For = SwitchFor::Players, .Act = note});
    switches.Add({.Name = "-flag", .Takes = SwitchRow::Kind::Flag});
    switches.Reach(SwitchMoment::Start);
    switches.Reach(SwitchMoment::HudBuilt);
    switches.Reach(SwitchMoment::HudBuilt);
    if (known == SwitchFor::Developers)
      EXPECT_THAT(calls, ElementsAre("here", "7"));
    else
      EXPECT_THAT(calls, ElementsAre("here"));
    EXPECT_EQ(switches.HasSwitch("-flag"), known == SwitchFor::Developers);
    EXPECT_FALSE(switches.HasSwitch("-fake"));  // its letters differ
    EXPECT_EQ(switches.SwitchNumber("-fake", 3), known == SwitchFor::Developers ? 7 : 3);
    EXPECT_THROW(switches.HasSwitch("-unknown"), std::logic_error);
    // With a live session the number falls back to the given 3, even for developers.
    switches.IsSessionLive = [] { return true; };
    EXPECT_EQ(switches.SwitchNumber("-fake", 3), 3);
  }
}

TEST(WordsTest, ANameIsNobodysValue) {
  LaunchSwitches switches({});
  for (const char* name : {"-spawn", "-rarity", "-nudge"}) switches.Add({.Name = name});
  // "-rarity" is a known name and so is not the value of "-spawn", but "-40,10" is no name and
  // counts as a value despite its dash.
  const Words said = Words({"-Spawn", "-rarity", "3", "-nudge", "-40,10"}, switches).For("-spawn");
  EXPECT_EQ(said.Value(), "");
  EXPECT_EQ(said.ValueOr(7), 7);
  EXPECT_TRUE(said.Has("-rarity"));
  EXPECT_EQ(said.NumberOr("-rarity", 1.5), 3);
  EXPECT_EQ(said.Text("-nudge"), "-40,10");
  EXPECT_THROW(said.Has("-unknown"), std::logic_error);
}

}  // namespace
}  // namespace app
