/*
 * Parses a small table with sound lists for day and night and looks areas up in it, in capitals or
 * small letters. Lines that do not fit are skipped without spoiling those around them.
 */
#include <gtest/gtest.h>

#include "render/sound/ambient_table.h"

namespace render {
namespace {

TEST(AmbientTable, HasAListForTheDayAndOneForTheNight) {
  const auto table = AmbientTable::ParseAmbientSets(engine::AsBytes(
      "<3> \"early.wav\" 0~0\r\n<1> Meadow\r\n\"music\\green.ogg\"\r\n<2> \xB3\xB7\r\n"
      "<3> \"wind.wav\" 0~0\r\n<3> \"bird.wav\"\t10 ~ 30\r\n<3> \"bad.wav\" 10\r\n"
      "<3> bad.wav 1~2\r\n<1> \xB9\xE3\r\n<3> \"owl.wav\" 5~5\r\n"));
  const auto* day = table.AmbientEntries("MEADOW", false);
  ASSERT_TRUE(day);
  // Only wind and bird remain: early.wav comes before any area, one bad.wav lacks its second
  // number and the other its quotes.
  ASSERT_EQ(day->size(), 2u);
  EXPECT_EQ(day->back().File, "bird.wav");
  EXPECT_EQ(day->back().Least, 10);
  EXPECT_EQ(day->back().Most, 30);
  EXPECT_EQ(table.AmbientEntries("meadow", true)->front().File, "owl.wav");
  EXPECT_FALSE(table.AmbientEntries("", false));
  EXPECT_TRUE(AmbientTable::IsNight(0.1f));
  EXPECT_FALSE(AmbientTable::IsNight(0.5f));
}

}  // namespace
}  // namespace render
