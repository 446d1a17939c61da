/*
 * Checks the two judges of a walk: one notices that somebody comes no nearer to his goal, the
 * other decides whether a new plan is worth trying.
 */
#include "automation/walk/progress.h"

#include <gtest/gtest.h>

namespace automation {
namespace {

TEST(QuestWalkProgressTest, MissesWhoeverComesNoNearerInTime) {
  // He has to come 2 nearer within 3. From 100 to 98.5 is only 1.5, a miss; from there to 96 is
  // enough.
  QuestWalkProgressTracker tracker(3, 2);
  EXPECT_FALSE(tracker.Misses(0, 100));
  EXPECT_FALSE(tracker.Misses(2.9, 100)) << "too early to tell";
  EXPECT_TRUE(tracker.Misses(3, 98.5f));
  EXPECT_FALSE(tracker.Misses(6, 96));
  tracker.Restart();
  EXPECT_FALSE(tracker.Misses(20, 96)) << "he has waited for something";
}

TEST(QuestWalkStuckTest, GivesUpWhenNewPlansLeadNowhere) {
  using enum QuestWalkStuckTracker::Advice;
  // Every fourth miss asks for a new plan. Two plans less than 40 apart are allowed: 60 is far
  // enough from 0 to count anew, but 30 is not far enough from 60.
  QuestWalkStuckTracker tracker(4, 2, 40);
  const auto missFour = [&](float x) {
    for (int i = 0; i < 3; ++i) EXPECT_EQ(tracker.Miss({x, 0}), GoOn);
    return tracker.Miss({x, 0});
  };
  EXPECT_EQ(missFour(0), NewPlan);
  EXPECT_EQ(missFour(10), NewPlan);
  EXPECT_EQ(missFour(60), NewPlan) << "he has got on";
  EXPECT_EQ(missFour(70), NewPlan);
  EXPECT_EQ(missFour(30), GiveUp);
}

}  // namespace
}  // namespace automation
