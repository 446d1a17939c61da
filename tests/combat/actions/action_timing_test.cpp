#include "combat/actions/action_timing.h"

#include <gtest/gtest.h>

#include "combat/actions/cast_record.h"
#include "combat/hits/hit_numbers.h"
#include "gamedata/tables/skill_row.h"

namespace combat {
namespace {

TEST(ActionTimingTest, BlowsFallWhereTheMotionTellsAndThenFollowEachOther) {
  gamedata::SkillRow skill;
  skill.PreparationTime = 200;
  skill.CastTime = 300;
  skill.ActionTime = 700;
  const float hits[] = {0.4f, 0.6f};
  const ShotMotion motion{.Length = 0.9f, .HitTimes = hits};
  const ActionTiming timing = SkillActionTiming(skill, motion);
  EXPECT_FLOAT_EQ(timing.ShotTime, 0.5f);
  EXPECT_FLOAT_EQ(timing.ImpactTime, 0.9f);
  EXPECT_FLOAT_EQ(timing.EndTime, 1.4f);
  EXPECT_FLOAT_EQ(SkillHitTime(timing, motion, 1), 1.1f);
  EXPECT_FLOAT_EQ(SkillHitTime(timing, motion, 3), 1.4f);
  // A body whose motion tells nothing.
  const ActionTiming bare = SkillActionTiming(skill, {});
  EXPECT_FLOAT_EQ(SkillHitTime(bare, {}, 0), 0.8f);
  EXPECT_FLOAT_EQ(SkillHitTime(bare, {}, 2), 1.1f);
}

TEST(ActionTimingTest, AChainThatLeadsBackEndsThere) {
  gamedata::SkillRow rows[3];
  for (std::uint32_t i = 0; i < 3; ++i) {
    rows[i].Id = i + 1;
    rows[i].ActionTime = 500;
    rows[i].Hits = 2;
    rows[i].NextInChain = i == 2 ? 2 : i + 2;  // the last one goes back to the second
  }
  const auto find = [&](std::uint32_t id) { return id == 0 ? nullptr : &rows[id - 1]; };
  EXPECT_FLOAT_EQ(ChainOf(rows[0], find).Seconds, 1.5f);
  EXPECT_EQ(ChainOf(rows[0], find).Hits, 6);
}

TEST(CastRecordTest, EachBlowTakesTheNextTimeOfItsTarget) {
  CastRecord cast;
  cast.Start = 10;
  PlanHits(cast, {.ShotTime = 0, .ImpactTime = 0.5f, .EndTime = 1}, {}, 2);
  EXPECT_NEAR(cast.HitDelay(1, 10), 0.5, 1e-6);
  EXPECT_NEAR(cast.HitDelay(1, 10), 0.65, 1e-6);
  EXPECT_NEAR(cast.HitDelay(2, 10.1), 0.4, 1e-6) << "somebody else has times of his own";
  EXPECT_NEAR(cast.HitDelay(1, 10), 0.65, 1e-6) << "beyond the last one";
  EXPECT_EQ(cast.HitDelay(1, 11), 0) << "told late";
}

TEST(HitNumbersTest, ShowAWordWhereNothingWasLost) {
  using net::HitRecord;
  using enum HitRecord::Way;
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
