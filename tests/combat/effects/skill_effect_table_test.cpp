/*
 * Builds a skill effect table from two small text files and checks how its rows are found. Columns
 * go by the names in a section's header, and a set stays with the first file that has it.
 */
#include "combat/effects/skill_effect_table.h"

#include <gtest/gtest.h>

#include "sample/files/table_writer.h"

namespace combat {
namespace {

TEST(SkillEffectTable, ColumnsAreFoundByNameAndTheFirstFileHolds) {
  SkillEffectTable table;
  table.Add(
      gamedata::TextTableReader(sample::TableWriter()
                                    .Row({"#skilllight", "Name", "Range"})
                                    .Row({"TORCH", 30})
                                    .Row({"#skilleffectset", "Scale", "Set", "Newer", "Effect"})
                                    .Row({"1.5", "GLOW", 7, "a.efp"})
                                    .Row({"", "SMOKE", "", "s.efp"})
                                    .Row({"x", "GLOW", 7, "b.efp"})
                                    .Bytes()));
  // GLOW is already known from the first file, so c.efp must not join its two rows, while RAIN is
  // new and gets in.
  table.Add(gamedata::TextTableReader(sample::TableWriter()
                                          .Row({"#skilleffectset", "Set", "Effect"})
                                          .Row({"GLOW", "c.efp"})
                                          .Row({"RAIN", "r.efp"})
                                          .Bytes()));
  const auto rows = table.EffectSetRows("GLOW");
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].Effect, "a.efp");
  EXPECT_EQ(rows[0].Scale, 1.5f);
  EXPECT_EQ(rows[1].Effect, "b.efp");
  // The scale "x" is no number; it reads as 0 and the row still counts.
  EXPECT_EQ(rows[1].Scale, 0);
  EXPECT_EQ(table.EffectSetRows("RAIN").size(), 1u);
  EXPECT_TRUE(table.EffectSetRows("TORCH").empty());
}

}  // namespace
}  // namespace combat
