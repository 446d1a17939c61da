/*
 * Checks how a journey is put together from stretches on foot and rides by boat or through doors.
 * Each plan is reduced to a short string of its legs, so a case states the order of walking and
 * travelling without naming every corner. The cases share one planner and differ only in goal and
 * gold.
 */
#include "automation/walk/journey.h"

#include <gtest/gtest.h>

#include "vale.h"

namespace automation {
namespace {

using engine::Vec3;

// One letter for each leg: w for a walk, t for anything else. An empty string means that there is
// no way at all.
std::string Shape(const std::vector<RouteLeg>& legs) {
  std::string shape;
  for (const RouteLeg& leg : legs) shape += leg.Is == RouteLeg::Kind::Walk ? 'w' : 't';
  return shape;
}

// From the quay of the town, whose boat goes to the sands in the south-west, and a door that leads
// below the ground.
TEST(JourneyPlannerTest, TakesTheFerryWhereItSparesEnough) {
  const Ferry boat{.Object = 2096,
                   .Destination = 4,
                   .Fare = 500,
                   .From = WalkPoint::Of({25000, 820, 12.6f, 540}),
                   .To = WalkPoint::Of({24487, 600, 2, 1260})};
  // No fare is given, and the case with 0 gold shows that the door can still be used.
  const Ferry door{.Object = 2094,
                   .Destination = 2,
                   .From = WalkPoint::Of({24489, 900, 10, 900}),
                   .To = WalkPoint::Of({32786, 0, 0, 60})};
  const WalkPoint town = WalkPoint::Of({25000, 820, 12, 680});
  const WalkPoint sands = WalkPoint::Of({24487, 700, 2, 1200}), hall{Vec3(0, 0, 600), 32786};
  const WalkPoint crag{{68880, 0, 11380}, 0};
  // The first two cases sit on either side of the fare: 500 gold pays for the boat and 499 does
  // not, which leaves the long way on foot. The short walk keeps its 500 gold, so there it is not
  // poverty that rules out the boat.
  const struct {
    const char* What;
    WalkPoint To;
    std::int64_t Gold;
    std::string Shape;
  } cases[] = {{"by boat", sands, 500, "wtw"},
               {"too poor for it", sands, 499, "w"},
               {"near enough to walk", WalkPoint::Of({25000, 820, 12, 900}), 500, "w"},
               {"through a door", hall, 0, "wtw"},
               {"nothing leads there", crag, 500, ""}};
  JourneyPlanner planner(tests::ValeFiles(), -1);
  for (const auto& one : cases) {
    const auto legs = planner.Plan(
        {.From = town, .To = one.To, .Ferries = {boat, door}, .Gold = one.Gold, .Doubts = {}},
        [] { return true; });
    EXPECT_EQ(Shape(legs), one.Shape) << one.What;
  }
}

// A smith's house stands there, with walls all around.
TEST(JourneyPlannerTest, LeadsOutOfAWall) {
  // The start has no ground of its own to walk on, yet the plan must still be a single walk and
  // not come back empty.
  JourneyPlanner planner(tests::ValeFiles(), -1);
  const auto legs = planner.Plan({.From = {{64505, 38, 10523}, 0},
                                  .To = WalkPoint::Of({25000, 820, 12, 590}),
                                  .Ferries = {},
                                  .Doubts = {}},
                                 [] { return true; });
  EXPECT_EQ(Shape(legs), "w");
}

}  // namespace
}  // namespace automation
