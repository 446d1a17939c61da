/*
 * Checks two lookups built from text: which area, town and music belong to a place in the world,
 * and how goods are sorted into classes and types. The region table is parsed from raw lines, with
 * the area music loaded over it later; the goods tree is built from a written table.
 */
#include <gtest/gtest.h>

#include "gamedata/tables/goods_tree.h"
#include "gamedata/tables/region_sound_table.h"
#include "gamedata/tables/text_table_reader.h"
#include "sample/files/table_writer.h"

namespace gamedata {
namespace {

using sample::TableWriter;

TEST(RegionSoundTable, FindsTheFirstAreaThatCoversAPlace) {
  auto table = RegionSoundTable::ParseRegionInfo(engine::AsBytes(
      "1\t1\tALL\r\n"  // before any header
      "#TOWN\tHarrow Ford\r\n168\t97\tRECT\t0\t0\t500\t960.5\r\n168\t98\r\n"
      "#FIELD\tMeadow\r\n168\t97\tALL\r\n168\t99\tRECT\t0\tx\t1\t1\r\nx\t97\tALL\r\n"
      "#TOWN\tthe fortress\r\n9\t9\tALL\r\n#TOWN\r\n8\t8\tALL\r\n"));
  // The edges of a rectangle belong to it, so 500 and 960.5 still hit the town. At 501 the next
  // area that covers the region answers, which is the field.
  EXPECT_EQ(table.AreaAt(168, 97, 500, 960.5f), "harrow ford");
  EXPECT_EQ(table.AreaAt(168, 97, 501, 0), "meadow");
  for (const auto& [column, row] : {std::pair{168, 98}, {168, 99}, {8, 8}, {1, 1}})
    EXPECT_EQ(table.AreaAt(column, row, 0, 0), "") << column << "x" << row;
  // A region's number holds the row in its high byte and the column in the low one: 97 * 256 + 168
  // = 25000.
  EXPECT_TRUE(table.IsTownRegion(97 << 8 | 168));
  EXPECT_FALSE(table.IsTownRegion(9 << 8 | 9)) << "a fortress is no town";
  EXPECT_FALSE(table.IsTownRegion(0x8000 | 97 << 8 | 168)) << "nor is a dungeon";

  EXPECT_EQ(table.MusicOf("meadow"), "meadow") << "without a list of music";
  table.LoadAreaMusic(
      engine::AsBytes("<1> Meadow\r\n\r\n x\r\n\"prim\\music\\Green.ogg\"\r\n"
                      "<1> other\r\n\"\"\r\n"));
  // The entry is cut down to the file's name in small letters, without folder and ending. Empty
  // quotes mean silence, not the area's own name.
  EXPECT_EQ(table.MusicOf("meadow"), "green");
  EXPECT_EQ(table.MusicOf("other"), "");
}

TEST(GoodsTree, HasTypesInClasses) {
  TableWriter file;
  file.Row({"1", "ROOT", "ETC", "SN_ETC", "3", "2"})
      .Row({"1", "ROOT", "WEAPON", "SN_WEAPON", "1", "1"})
      .Row({"1", "WEAPON", "BOW", "SN_BOW", "15", "2"})
      .Row({"0", "WEAPON", "AXE", "SN_AXE", "16", "1"})
      .Row({"1", "WEAPON", "SWORD", "SN_SWORD", "11", "1"});
  TextTableReader table(file.Bytes());
  const GoodsTree goods(table);
  ASSERT_EQ(goods.Classes().size(), 2u);
  // The last column sets the order, so "WEAPON" comes before "ETC" and "SWORD" before "BOW",
  // against the order of the file. The axe is out of service and left out.
  const GoodsTree::Class& weapons = goods.Classes()[0];
  EXPECT_EQ(weapons.Code, "WEAPON");
  ASSERT_EQ(weapons.Types.size(), 2u);
  EXPECT_EQ(weapons.Types[0].Code, "SWORD");
  EXPECT_EQ(weapons.Types[1].Id, 15u);

  EXPECT_TRUE(goods.Holds(0, 15)) << "among all there is";
  EXPECT_TRUE(goods.Holds(1, 15));
  EXPECT_TRUE(goods.Holds(15, 15));
  EXPECT_FALSE(goods.Holds(3, 15));
}

}  // namespace
}  // namespace gamedata
