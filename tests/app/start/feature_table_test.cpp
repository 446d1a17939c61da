/*
 * Checks that a table of features passes each call on in the order the features were made and
 * destroys them backwards, and that one which throws does not stop those after it. The small
 * structs write what happens to them into one shared list, so a test clears it before it starts.
 * The last test takes launch switches through two moments, for players and for developers.
 */
#include "app/feature_table.h"

#include <gmock/gmock.h>

#include "app/launch_switches.h"
#include "engine/log/log.h"

namespace app {
namespace {

using testing::ElementsAre;

// Destructors write here too, so it has to outlive the tables, which are local to their tests.
std::vector<std::string> calls;

struct First {
  ~First() { calls.push_back("~First"); }
  void Tick(double) { calls.push_back("First"); }
};
// Its Tick takes no time and, unlike First, it has the background flag and OnLeaveWorld. The table
// must cope with both shapes.
struct Second {
  static constexpr bool RunsInBackground = true;
  ~Second() { calls.push_back("~Second"); }
  void Tick() { calls.push_back("Second"); }
  void OnLeaveWorld() { calls.push_back("leave"); }
};
struct Broken {
  void Tick(double) { throw std::runtime_error("broken"); }
};

TEST(FeatureTableTest, CallsEachDoorInOrderAndEndsBackwards) {
  calls.clear();
  {
    FeatureTable table;
    table.Make<First>("first");
    table.Make<Second>("second");
    table.Tick(1);
    // Reaches only Second, as First lacks the flag; so "Second" stands twice in the expected list.
    table.TickInBackground(2);
    table.OnLeaveWorld();
  }
  EXPECT_THAT(calls, ElementsAre("First", "Second", "Second", "leave", "~Second", "~First"));
}

TEST(FeatureTableTest, LogsTheFirstFailuresAndGoesOn) {
  calls.clear();
  int logged = 0;
  const auto hears = engine::ReceiveLog(engine::LogThread::Logging, [&](const auto&) { ++logged; });
  FeatureTable table;
  table.Make<Broken>("broken");
  table.Make<First>("first");
  // Eight throws give five logged lines, while First, which comes after Broken, still runs eight
  // times.
  for (int i = 0; i < 8; ++i) table.Tick(i);
  EXPECT_EQ(logged, 5);
  EXPECT_EQ(calls.size(), 8u);
}

TEST(LaunchSwitchesTest, ActOnceAtTheirMomentAndOnlyForTheirBuild) {
  for (const SwitchFor known : {SwitchFor::Players, SwitchFor::Developers}) {
    calls.clear();
    LaunchSwitches switches({"-Fake", "7", "-flag", "-pk2dir", "here", "-last"}, known);
    const auto note = [](const std::string& value) { calls.push_back(value); };
    switches.Add({.Name = "-fake", .At = SwitchMoment::HudBuilt, .Act = note});
    switches.Add({.Name = "-pk2dir", .For = SwitchFor::Players, .Act = note});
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
    switches.IsSessionLive = [] { return true; };
    EXPECT_EQ(switches.SwitchNumber("-fake", 3), 3);
  }
}

}  // namespace
}  // namespace app
