/*
 * Checks that damaged map files are refused with a message that says why, and that text lists pass
 * over useless lines. Most cases write a valid file, change one byte or cut it short, and compare
 * the text that FaultOf catches. The byte positions follow the layout of the formats, so a change
 * to a format's fields means working them out again.
 */
#include <gtest/gtest.h>

#include "gamedata/formats/map_lists.h"
#include "small_map.h"

namespace gamedata {
namespace {

template <class File>
std::string FaultOf(engine::ByteView bytes) {
  try {
    ReadFormat<File>(bytes);
    return "none";
  } catch (const FormatError& error) {
    // Other exceptions are let through and fail the test, since damage must be reported as a
    // FormatError.
    return error.what();
  }
}

TEST(MapFiles, AreRefusedWhenDamaged) {
  RegionFile region = tests::RegionOf({0, 0}, [](int, int) { return 1.0f; });
  region.Objects = {{1, {1, 2, 3}, 0, 1}};
  const engine::Bytes good = sample::WriteFormat(region);
  EXPECT_EQ(FaultOf<RegionFile>(good), "none");
  const auto changed = [&](std::size_t at, std::uint8_t to) {
    engine::Bytes bytes = good;
    bytes[at] = std::byte{to};
    return bytes;
  };
  // The tag and version take 8 bytes; then come 131 * 131 heights of 4 bytes, 129 points a side
  // and one more around them.
  constexpr std::size_t Tiles = 8 + 131 * 131 * 4;
  EXPECT_EQ(FaultOf<RegionFile>({}), "Not a region: it ends too early");
  EXPECT_EQ(FaultOf<RegionFile>(changed(0, 'X')), "Not a region: its tag is another");
  EXPECT_EQ(FaultOf<RegionFile>(changed(4, 9)), "Not a region: its version is unknown");
  EXPECT_EQ(FaultOf<RegionFile>(changed(Tiles, 200)), "Not a region: a point has an unknown tile");
  // The top byte of the first height, 1.0, becomes 0x7F, which makes it infinite.
  EXPECT_EQ(FaultOf<RegionFile>(changed(11, 0x7F)).substr(0, 14), "Not a region: ");
  // The number of objects, far beyond the end of the file.
  EXPECT_EQ(FaultOf<RegionFile>(changed(good.size() - 25, 0x7F)),
            "Not a region: it ends too early");
  // The cuts fall in the head, among the heights and in the last object.
  for (const std::size_t length : {std::size_t{5}, std::size_t{5000}, good.size() - 1})
    EXPECT_EQ(FaultOf<RegionFile>(engine::ByteView(good).first(length)),
              "Not a region: it ends too early");

  // One bit of the object's scale.
  EXPECT_EQ(FaultOf<RegionFile>(changed(good.size() - 1, 0x47)),
            "Not a region: an object is larger than anything");

  WalkingFile walking;
  walking.Triangles = {{{{0, 0, 0}, {100, 0, 0}, {0, 0, 100}}}};
  engine::Bytes bytes = sample::WriteFormat(walking);
  // Byte 15 of the points is the top one of the second point's x; flipping this bit multiplies 100
  // by 2 to the 32nd.
  bytes[26 + 15] ^= std::byte{0x10};  // of the 100
  EXPECT_EQ(FaultOf<WalkingFile>(bytes),
            "Not a walking cells file: a point lies outside of the world");

  DungeonFile dungeon;
  dungeon.Rooms.resize(1);
  EXPECT_THROW(sample::WriteFormat(dungeon), std::logic_error);  // a room without an area
  EXPECT_THROW(ReadMapInfo(engine::AsBytes("\1\0\0\0\xFF\xFF\xFF\xFF")), FormatError);
}

TEST(MapLists, SkipLinesThatSayNothing) {
  const auto tiles = ReadTileList(engine::AsBytes("id\tkind\n1\tSAND\ttile/a.ddj\r\n2\tshort\n\n"));
  EXPECT_EQ(tiles.size(), 1u);
  EXPECT_EQ(tiles.at(1).Picture, "tile/a.ddj");
  const auto objects =
      ReadObjectList(engine::AsBytes("4\t1\tres/a.bsr\n5\t0\tres/nature/b.bsr\n6\t0\tres/c.bsr"));
  // Object 4 is let through by its flag of 1, object 5 by its folder, res/nature, despite a flag
  // of 0.
  EXPECT_FALSE(objects.at(4).Collides());
  EXPECT_FALSE(objects.at(5).Collides());
  EXPECT_TRUE(objects.at(6).Collides());
  const auto days = ReadEnvironments(
      engine::AsBytes("[3] Coast\n20\t0\t0\t0\t0\t0\t0\t1\t1\t1\t.5\t900\t3000\t.3\nnoise\n"
                      "8\t.2\t.4\t.8\t0\t0\t0\t1\t1\t1\t1\t1500\t5500\t.4\n[4] Empty\n"));
  ASSERT_EQ(days.size(), 1u);
  EXPECT_EQ(days.at(3).Name, "Coast");
  // Hours are sorted, as 20 comes first in the text; the heading without hours gives no entry.
  EXPECT_EQ(days.at(3).Hours.front().At, 8);
  EXPECT_EQ(days.at(3).Hours.front().FogEnd, 5500);
}

}  // namespace
}  // namespace gamedata
