#include <gtest/gtest.h>

#include "render/sound/ambient_table.h"
#include "render/sound/region_sound_table.h"

namespace render {
namespace {

TEST(RegionSoundTable, FindsTheFirstAreaThatCoversAPlace) {
  auto table = RegionSoundTable::ParseRegionInfo(engine::AsBytes(
      "1\t1\tALL\r\n"  // before any header
      "#TOWN\tHarrow Ford\r\n168\t97\tRECT\t0\t0\t500\t960.5\r\n168\t98\r\n"
      "#FIELD\tMeadow\r\n168\t97\tALL\r\n168\t99\tRECT\t0\tx\t1\t1\r\nx\t97\tALL\r\n"
      "#TOWN\tthe fortress\r\n9\t9\tALL\r\n#TOWN\r\n8\t8\tALL\r\n"));
  EXPECT_EQ(table.AreaAt(168, 97, 500, 960.5f), "harrow ford");
  EXPECT_EQ(table.AreaAt(168, 97, 501, 0), "meadow");
  for (const auto& [column, row] : {std::pair{168, 98}, {168, 99}, {8, 8}, {1, 1}})
    EXPECT_EQ(table.AreaAt(column, row, 0, 0), "") << column << "x" << row;
  EXPECT_TRUE(table.IsTownRegion(168, 97));
  EXPECT_FALSE(table.IsTownRegion(9, 9)) << "a fortress is no town";

  EXPECT_EQ(table.MusicOf("meadow"), "meadow") << "without a list of music";
  table.LoadAreaMusic(
      engine::AsBytes("<1> Meadow\r\n\r\n x\r\n\"prim\\music\\Green.ogg\"\r\n"
                      "<1> other\r\n\"\"\r\n"));
  EXPECT_EQ(table.MusicOf("meadow"), "green");
  EXPECT_EQ(table.MusicOf("other"), "");
}

TEST(AmbientTable, HasAListForTheDayAndOneForTheNight) {
  const auto table = AmbientTable::ParseAmbientSets(engine::AsBytes(
      "<3> \"early.wav\" 0~0\r\n<1> Meadow\r\n\"music\\green.ogg\"\r\n<2> \xB3\xB7\r\n"
      "<3> \"wind.wav\" 0~0\r\n<3> \"bird.wav\"\t10 ~ 30\r\n<3> \"bad.wav\" 10\r\n"
      "<3> bad.wav 1~2\r\n<1> \xB9\xE3\r\n<3> \"owl.wav\" 5~5\r\n"));
  const auto* day = table.AmbientEntries("MEADOW", false);
  ASSERT_TRUE(day);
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
