/*
 * Checks how the feature table passes calls on to the features it owns. The small features below
 * write their names into a shared list, from which the order of calls is read.
 */
#include "features/feature_table.h"

#include <gmock/gmock.h>

#include "engine/log/log.h"

namespace features {
namespace {

using testing::ElementsAre;

// Shared by all tests here, so each clears it first.
std::vector<std::string> calls;

struct First {
  static constexpr bool RunsInBackground = false;
  ~First() { calls.push_back("~First"); }
  void Tick(double) { calls.push_back("First"); }
};
struct Second {
  static constexpr bool RunsInBackground = true;
  ~Second() { calls.push_back("~Second"); }
  // Without the time that First takes: the table has to serve both forms of Tick.
  void Tick() { calls.push_back("Second"); }
  void OnLeaveWorld() { calls.push_back("leave"); }
};
struct Broken {
  static constexpr bool RunsInBackground = false;
  void Tick(double) { throw std::runtime_error("broken"); }
};

TEST(FeatureTableTest, CallsEachDoorInOrderAndEndsBackwards) {
  calls.clear();
  {
    FeatureTable table;
    table.Make<First>("first");
    table.Make<Second>("second");
    table.Tick(1);
    table.TickInBackground(2);
    table.OnLeaveWorld();
  }
  // The third call is the background tick, which passes First over.
  EXPECT_THAT(calls, ElementsAre("First", "Second", "Second", "leave", "~Second", "~First"));
}

TEST(FeatureTableTest, LogsTheFirstFailuresAndGoesOn) {
  calls.clear();
  int logged = 0;
  const auto hears = engine::ReceiveLog(engine::LogThread::Logging, [&](const auto&) { ++logged; });
  FeatureTable table;
  table.Make<Broken>("broken");
  table.Make<First>("first");
  for (int i = 0; i < 8; ++i) table.Tick(i);
  // Eight ticks fail but only five are logged, and First still gets all eight.
  EXPECT_EQ(logged, 5);
  EXPECT_EQ(calls.size(), 8u);
}

}  // namespace
}  // namespace features
