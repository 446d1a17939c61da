/*
 * Checks the timing rules of a fight with hand-made times and no scene: when a skill strikes and
 * ends, how a cast deals out its hit times, how long a motion waits, and how hits slow the clock
 * and spread their numbers. Casts, motions and hit stops remember earlier calls, so the order of
 * calls within a test matters.
 */
#include "combat/actions/action_timing.h"

#include <gmock/gmock.h>

#include <cmath>

#include "combat/actions/cast_record.h"
#include "combat/hits/hit_numbers.h"
#include "combat/hits/hit_stop.h"
#include "engine/core/clock.h"
#include "gamedata/tables/skill_chain.h"
#include "gamedata/tables/skill_row.h"

namespace combat {
namespace {

TEST(ActionTimingTest, BlowsFallWhereTheMotionTellsAndThenFollowEachOther) {
  gamedata::SkillRow skill;
  skill.PreparationTime = 200;
  skill.CastTime = 300;
  skill.ActionTime = 700;
  const world::ClipTimes motion{.Length = 0.9f, .Hits = {0.4f, 0.6f}, .HitCount = 2};
  const ActionTiming timing = SkillActionTiming(skill, 0, motion);
  EXPECT_FLOAT_EQ(timing.ShotTime, 0.5f);
  EXPECT_FLOAT_EQ(timing.ImpactTime, 0.9f);
  EXPECT_FLOAT_EQ(timing.EndTime, 1.4f);
  EXPECT_FLOAT_EQ(SkillHitTime(motion, 1), 0.6f);
  // Beyond the motion's own hits each further blow comes 0.15 s later: index 3 is two past the
  // last, so 0.6 + 2 * 0.15.
  EXPECT_FLOAT_EQ(SkillHitTime(motion, 3), 0.9f);
  // A body whose motion tells nothing.
  EXPECT_FLOAT_EQ(SkillHitTime({}, 0), 0.3f);
  EXPECT_FLOAT_EQ(SkillHitTime({}, 2), 0.6f);
  // A skill that says no time of its own takes that of the motion before its blows.
  EXPECT_FLOAT_EQ(SkillActionTiming({}, 0.7f, motion).ShotTime, 0.7f);
}

TEST(ActionTimingTest, AChainThatLeadsBackEndsThere) {
  gamedata::SkillRow rows[3];
  for (std::uint32_t i = 0; i < 3; ++i) {
    rows[i].Id = i + 1;
    rows[i].ActionTime = 500;
    rows[i].Hits = 2;
    // The ids lead 1, 2, 3, 2. Each row counts once, which gives 3 * 0.5 s and 3 * 2 hits;
    // following the link back would go round for ever.
    rows[i].NextInChain = i == 2 ? 2 : i + 2;  // the last one goes back to the second
  }
  const auto find = [&](std::uint32_t id) { return id == 0 ? nullptr : &rows[id - 1]; };
  const ChainTimes times = TimesOf({rows[0], find});
  EXPECT_FLOAT_EQ(times.Seconds, 1.5f);
  EXPECT_EQ(times.Hits, 6);
}

TEST(CastRecordTest, EachBlowTakesTheNextTimeOfItsTarget) {
  CastRecord cast;
  cast.Stage.TargetId = 9;
  cast.Motion = {10, false};
  cast.PlanHits({.Hits = {0.5f}, .HitCount = 1}, 2);
  EXPECT_THAT(cast.Targets(), testing::ElementsAre(9u)) << "nobody is struck so far";
  // The two planned hits fall at 10.5 and 10.65, and Delay is what is left until then. A third
  // call for the same target repeats the last slot, and a time already past gives 0, not a
  // negative delay.
  EXPECT_NEAR(cast.TakeSlot(1, 10).Delay, 0.5, 1e-6);
  const auto second = cast.TakeSlot(1, 10);
  EXPECT_NEAR(second.Delay, 0.65, 1e-6);
  EXPECT_EQ(second.Number, 2);
  EXPECT_NEAR(cast.TakeSlot(2, 10.1).Delay, 0.4, 1e-6) << "somebody else has times of his own";
  EXPECT_NEAR(cast.TakeSlot(1, 10).Delay, 0.65, 1e-6) << "beyond the last one";
  EXPECT_EQ(cast.TakeSlot(1, 11).Delay, 0) << "told late";
  EXPECT_THAT(cast.Targets(), testing::ElementsAre(1u, 2u));
}

TEST(CastMotionTest, WaitsForItsResultButNotForEver) {
  using enum EffectPhase;
  CastMotion told(10.5, true);
  EXPECT_EQ(told.Step(10), Ready);
  // Step speaks up only when the phase changes. From 10.5 on the blow is due but waits for its
  // result, at most three seconds, as the motion due at 10 shows by going on at 13.
  EXPECT_EQ(told.Step(10.4), std::nullopt);
  EXPECT_EQ(told.Step(10.6), Wait);
  EXPECT_EQ(told.ReleaseTime(11), 11) << "its blows come as soon as it goes on";
  told.ResultArrived();
  EXPECT_EQ(told.Step(11.2), Shot);
  EXPECT_EQ(told.ReleaseTime(12), 11.2);
  CastMotion never(10, true);
  EXPECT_EQ(never.Step(10), Wait);
  EXPECT_EQ(never.Step(12.9), std::nullopt);
  EXPECT_EQ(never.Step(13), Shot);
  CastMotion stroke(10, false);
  EXPECT_EQ(stroke.Step(10), Shot);
}

// Also where two of them fall in frames that follow each other.
TEST(HitStopTest, EachHeavyBlowSlowsOneFrame) {
  engine::Clocks time;
  HitStop stop(time);
  std::vector<double> scales;
  for (int frame = 0; frame < 6; ++frame) {
    time.BeginFrame(frame * 0.02);
    scales.push_back(time.Scale());
    // The old stop ends before a new one starts; the other way round, the one begun in frame 1
    // would be over before frame 2 could show it.
    stop.EndHitStop(false);
    if (frame == 1 || frame == 2) stop.StartHitStop();
  }
  EXPECT_THAT(scales, testing::ElementsAre(1, 1, 0.05, 0.05, 1, 1));
}

TEST(HitNumbersTest, ThoseOfQuickBlowsSpreadAndNeverPileUp) {
  HitNumbers numbers;
  const auto blow = [&](std::uint32_t on, NumberKind kind, double at) {
    numbers.Add({.UniqueId = on, .Kind = kind, .Digits = "12", .Start = at});
  };
  for (int i = 0; i < 5; ++i)
    blow(5, i == 2 ? NumberKind::Critical : NumberKind::Plain, 10 + i * 0.2);
  blow(6, NumberKind::Plain, 10.75);
  const auto& all = numbers.All();
  constexpr double Now = 10.95;
  for (std::size_t one = 0; one < 5; ++one) {
    EXPECT_LE(all[one].RisenAt(Now), FloatingText::Rises) << "above his name";
    for (std::size_t other = 0; other < one; ++other)
      EXPECT_TRUE(std::abs(all[one].AsideAt(Now) - all[other].AsideAt(Now)) >= 44 ||
                  std::abs(all[one].RisenAt(Now) - all[other].RisenAt(Now)) >= 40)
          << one << " lies on " << other;
  }
  EXPECT_EQ(all[4].AsideAt(Now), 0) << "the last one rises as ever";
  EXPECT_EQ(all[5].AsideAt(Now), 0) << "that of somebody else, too";
  EXPECT_LT(all[3].AsideAt(Now) * all[2].AsideAt(Now), 0) << "to both sides";
  EXPECT_LT(std::abs(all[3].AsideAt(10.801)), 2) << "it doesn't jump";
}

TEST(HitNumbersTest, ShowAWordWhereNothingWasLost) {
  using net::HitRecord;
  using enum HitRecord::Way;
  // The kind outweighs flag 2 for a block or a knock back, but not for a knock down. Flag 0x10
  // turns a block into Resisted, yet leaves a plain hit with a Second of 5 as a number.
  const struct {
    HitRecord::Way Kind;
    std::uint8_t Flags;
    std::uint32_t Second;
    NumberKind Shown;
  } rows[] = {{Plain, 1, 0, NumberKind::Plain},          {Plain, 2, 0, NumberKind::Critical},
              {KnockedDown, 2, 0, NumberKind::Critical}, {KnockedBack, 2, 0, NumberKind::Plain},
              {Blocked, 2, 0, NumberKind::Blocked},      {Blocked, 0x12, 0, NumberKind::Resisted},
              {Plain, 0x10, 5, NumberKind::Plain}};
  for (const auto& row : rows) {
    HitRecord hit;
    hit.Kind = row.Kind;
    hit.Flags = row.Flags;
    hit.Second = row.Second;
    EXPECT_EQ(ClassifyFloatingText(hit), row.Shown)
        << static_cast<int>(row.Kind) << " " << static_cast<int>(row.Flags);
  }
}

}  // namespace
}  // namespace combat
