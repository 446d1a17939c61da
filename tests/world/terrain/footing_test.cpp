/*
 * Checks where a walker stands and how far it gets, with terrain and placed walking cells taken
 * together. The fixture builds one flat region with a blocked strip and puts a bridge, a wall, a
 * pen and a crate on it; the tests then ask a Footing for heights and trace walks through it.
 * Heights depend on how high the walker already is, which lets the same spot serve both the deck
 * and the land under it. The placed objects share group 7, so they can be dropped together.
 */
#include "world/terrain/footing.h"

#include <gtest/gtest.h>

#include "small_map.h"

namespace world {
namespace {

using engine::Vec3;
using Stop = WalkTrace::Stop;

// Flat land at height 0 with a bridge of height 30 over x from 100 to 160, reached by a ramp from
// x = 40 on, a wall across the land at x = 300, a crate around 400, 50 and a pen around 500, 50
// that is open to the north.
class FootingTest : public testing::Test {
 protected:
  FootingTest() {
    gamedata::RegionFile file = tests::RegionOf({0, 0}, [](int, int) { return 0.0f; });
    // Cells are 15 wide and 128 to a row, so cell 40 of each row makes a blocked strip from x =
    // 600 to 615.
    for (int z = 0; z < 128; ++z) file.Flags[static_cast<std::size_t>(z * 128 + 40)] = 1;  // x 600
    footing_.Terrain.Add({{0, 0}, {0, 0, 0}, std::make_shared<gamedata::RegionFile>(file)});
    const auto quad = [](Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
      return std::vector<gamedata::WalkingFile::Triangle>{{a, b, c}, {a, c, d}};
    };
    gamedata::WalkingFile bridge;
    // Points are relative to where the object is put. With the shift of (100, 30, 100) the ramp
    // climbs from x = 40, height 0 to x = 100, height 30, and spans z from 100 to 140.
    bridge.Triangles = quad({-60, -30, 0}, {0, 0, 0}, {0, 0, 40}, {-60, -30, 40});
    for (const auto& triangle : quad({0, 0, 0}, {60, 0, 0}, {60, 0, 40}, {0, 0, 40}))
      bridge.Triangles.push_back(triangle);
    footing_.Objects.Add(bridge, Moved({100, 30, 100}), 1, 7);
    gamedata::WalkingFile wall;
    wall.Walls = {{{0, 0}, {0, 400}, 0, 20}};
    footing_.Objects.Add(wall, Moved({300, 0, 0}), 2, 7);
    gamedata::WalkingFile pen;
    // West, south and east sides; the missing one at z = 55 leaves the outline open, which the
    // crate below closes.
    pen.Walls = {{{-5, 5}, {-5, -5}, 0, 20}, {{-5, -5}, {5, -5}, 0, 20}, {{5, -5}, {5, 5}, 0, 20}};
    footing_.Objects.Add(pen, Moved({500, 0, 50}), 3, 7);
    gamedata::WalkingFile crate = pen;
    crate.Walls.push_back({{5, 5}, {-5, 5}, 0, 20});
    footing_.Objects.Add(crate, Moved({400, 0, 50}), 4, 7);
  }
  static engine::Mat4 Moved(Vec3 by) {
    engine::Mat4 place(1);
    // GLM matrices are stored by columns, and the fourth one holds the shift.
    place[3] = engine::Vec4(by, 1);
    return place;
  }
  Footing footing_{MapFrame{{0, 0}}};
};

TEST_F(FootingTest, LeadsOverTheBridgeAndUnderIt) {
  EXPECT_EQ(footing_.SurfaceAt(130, 0, 120)->Height, 0);
  // A surface a little above the feet still counts as within a step: from 23 the deck at 30 is 7
  // up and is taken, from 21 it is 9 up and the land is chosen, although the deck is nearer.
  EXPECT_EQ(footing_.SurfaceAt(130, 21, 120)->Height, 0);
  EXPECT_EQ(footing_.SurfaceAt(130, 23, 120)->Height, 30);
  // Below everything the land is still found, so a walker that sank gets back up.
  EXPECT_EQ(footing_.SurfaceAt(130, -50, 120)->Height, 0);
  EXPECT_EQ(footing_.CellHeightAt({130, 25, 120}), 30);
  EXPECT_FALSE(footing_.CellHeightAt({130, 5, 120}));
  EXPECT_EQ(footing_.HeightBelow({130, 50, 120}, 60), 30);
  EXPECT_EQ(footing_.HeightBelow({130, 20, 120}, 60), 0);
  // The last argument limits how far down is searched: the land lies 20 below, beyond 10.
  EXPECT_FALSE(footing_.HeightBelow({130, 20, 120}, 10));

  const WalkTrace over = footing_.Trace({20, 0, 120}, {150, 0, 120});
  EXPECT_FALSE(over.Stopped());
  EXPECT_NEAR(over.End.y, 30, 0.01f);
  // The walk crosses under the deck at height 0 and must not be lifted onto it.
  const WalkTrace under = footing_.Trace({130, 0, 60}, {130, 0, 190});
  EXPECT_FALSE(under.Stopped());
  EXPECT_EQ(under.End.y, 0);
}

TEST_F(FootingTest, StopsBeforeWhatStandsInTheWay) {
  const struct {
    const char* What;
    Vec3 From, To;
    float EndX;
    Stop By;
  } cases[] = {
      {"a wall", {290, 0, 50}, {310, 0, 50}, 299.9f, Stop::Object},
      {"the same from behind", {310, 0, 50}, {290, 0, 50}, 300.1f, Stop::Object},
      {"from its line", {300, 0, 50}, {310, 0, 50}, 310, Stop::None},
      {"from its line to the other side", {300, 0, 50}, {290, 0, 50}, 290, Stop::None},
      {"to its line", {290, 0, 50}, {300, 0, 50}, 299.9f, Stop::Object},
      {"into a crate", {390, 0, 50}, {400, 0, 50}, 394.9f, Stop::Object},
      {"out of it", {401, 0, 50}, {410, 0, 50}, 410, Stop::None},
      {"through a pen", {500, 0, 50}, {510, 0, 50}, 504.9f, Stop::Object},
      {"beside the wall", {290, 0, 450}, {310, 0, 450}, 310, Stop::None},
      {"blocked ground", {590, 0, 50}, {620, 0, 50}, 599.9f, Stop::Terrain},
      {"out of blocked ground", {605, 0, 50}, {640, 0, 50}, 640, Stop::None},
      {"out of it, and no way back", {616, 0, 50}, {590, 0, 50}, 615.1f, Stop::Terrain},
      {"the end of the land", {10, 0, 50}, {-10, 0, 50}, 0.1f, Stop::Terrain},
  };
  for (const auto& each : cases) {
    const WalkTrace trace = footing_.Trace(each.From, each.To);
    // The tolerance is smaller than the gap of 0.1, so an end right on the line would fail.
    EXPECT_NEAR(trace.End.x, each.EndX, 0.06f) << each.What;
    EXPECT_EQ(trace.By, each.By) << each.What;
    EXPECT_FALSE(std::isnan(trace.End.y)) << each.What;
  }
  // Object 2 is the wall; what Passes accepts no longer stops a walk.
  footing_.Passes = [](std::uint32_t object) { return object == 2; };
  EXPECT_FALSE(footing_.Trace({290, 0, 50}, {310, 0, 50}).Stopped());
}

TEST_F(FootingTest, LeavesOutWhatIsTooLargeToBeTrue) {
  gamedata::WalkingFile damaged;
  damaged.Triangles = {{{{0, 0, 0}, {100, 0, 0}, {0, 0, 100}}}};
  damaged.Walls = {{{0, 0}, {100, 100}, 0, 20}};
  const engine::Mat4 huge = engine::Mat4(65536);
  // Add refuses cells blown up to millions of units and reports it by false. The bridge, added
  // earlier, has to stay usable.
  EXPECT_FALSE(footing_.Objects.Add(damaged, huge, 3, 7));
  EXPECT_FALSE(footing_.CellHeightAt({130, 0, 200}));
  EXPECT_EQ(footing_.CellHeightAt({130, 30, 120}), 30);
}

TEST_F(FootingTest, ForgetsAGroupAsAWhole) {
  footing_.Objects.Drop(7);
  EXPECT_TRUE(footing_.Objects.Empty());
  // With the deck gone the terrain still answers, as it isn't part of any group.
  EXPECT_EQ(footing_.SurfaceAt(130, 30, 120)->Height, 0);
}

}  // namespace
}  // namespace world
