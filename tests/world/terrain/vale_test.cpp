/*
 * Walks through the sample game's land and dungeon to check that terrain, scenery, water and
 * walking cells fit together. The files are made once for the suite and shared by the tests, which
 * just read them, while each test gets its own engine and world based at region (168, 97). Walk
 * traces a stretch and returns where it ended, and that point with its height starts the next one.
 * The height carried along decides whether a walker is on the bridge or below it.
 */
#include <gtest/gtest.h>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/space/ray_casts.h"
#include "sample/files/game_files.h"
#include "small_map.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace world {
namespace {

using engine::Vec3;

// The sample game's own land, walked through.
class ValeTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    map_ = std::make_unique<tests::SmallMap>();
    constexpr std::string_view subjects[] = {"map lists", "vale", "scenery", "barrow"};
    for (const sample::GameFile& file : sample::MakeGameFiles(subjects))
      map_->Put(file.Path, file.Bytes);
  }
  static void TearDownTestSuite() { map_.reset(); }
  static std::shared_ptr<const gamedata::GameSnapshot> Files() {
    auto files = std::make_shared<gamedata::GameSnapshot>(*map_->Files());
    // The sample files lie in one folder, so the same archive serves as both map and data.
    files->Data = files->Map;
    return files;
  }
  // Walks on until it is there or something stops it.
  Vec3 Walk(Vec3 from, Vec3 to) {
    const WalkTrace trace = world_.TraceWalk(from, to);
    // A stop is noted as a failure without ending the test, so the following stretches are still
    // tried from there.
    if (trace.Stopped()) ADD_FAILURE() << "stopped at " << trace.End.x << ", " << trace.End.z;
    return trace.End;
  }

  static inline std::unique_ptr<tests::SmallMap> map_;
  // The engine and settings come before the world, which is built from them and must be destroyed
  // first.
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  WorldSettings settings_;
  WorldTerrain world_{engine_.Objects(), Files(), settings_, 168, 97};
};

TEST_F(ValeTest, LetsOneWalkFromTheSquareOverTheBridgeAndUnderIt) {
  world_.LoadRegionsAround(0);
  EXPECT_TRUE(world_.LoadLog.empty());
  Vec3 at = world_.TerrainPointAt(820, 680);
  at = Walk(at, {820, 0, 600});
  at = Walk(at, {470, 0, 595});
  at = Walk(at, {470, 0, 430});
  // The goal's height of 0 doesn't matter: the deck at 26 is reached by following the ground.
  EXPECT_NEAR(at.y, 26, 0.5f);
  EXPECT_EQ(world_.GroundKindAt(at), "STONE");
  EXPECT_EQ(*world_.WaterHeightAt(at, true), 0);
  at = Walk(at, {470, 0, 200});
  EXPECT_LT(at.y, 20);
  // Through the ford, below the middle arch.
  const Vec3 under = Walk(world_.TerrainPointAt(430, 430), {510, 0, 430});
  EXPECT_NEAR(under.y, -5, 0.1f);
  EXPECT_TRUE(world_.TraceWalk({430, -5, 386}, {510, -5, 386}).Stopped()) << "a pier";
}

TEST_F(ValeTest, HasWallsRoofsAndWater) {
  world_.LoadRegionsAround(0);
  // Colliders are prepared around the hall before the drop and the ray are tried against it.
  world_.PrepareColliders({560, 0, 1040}, 100);
  const Vec3 hall = world_.TerrainPointAt(560, 1040);
  EXPECT_TRUE(world_.TraceWalk(hall + Vec3(0, 0, -60), hall).Stopped());
  // Falling from 300 above, one lands on the roof, over 60 higher than the floor.
  EXPECT_GT(world_.DropHeightAt(hall + Vec3(0, 300, 5), 400), hall.y + 60);
  EXPECT_TRUE(engine::IsBlocked(hall + Vec3(-200, 30, 0), hall + Vec3(200, 30, 0)));
  // x = -700 lies one region west of the base and z = 2350 one north, so that region is loaded by
  // itself.
  world_.LoadTerrainRegion(167, 98);
  EXPECT_EQ(world_.WaterHeightAt({-700, 0, 2350}, true), 0);
  EXPECT_LT(world_.GroundHeightAt(-700, 2350), -10);
}

TEST_F(ValeTest, HasADungeonWithStairsDown) {
  ASSERT_EQ(world_.LoadDungeon(0x8012), 5);
  Vec3 at = Walk({0, 0, 0}, {0, 0, 600});
  at = Walk(at, {0, 0, 1000});
  EXPECT_NEAR(at.y, -80, 0.1f);
  // The point is lifted a little, as the walk ends right on the floor.
  EXPECT_EQ(world_.Rooms()->RoomAt(at + Vec3(0, 5, 0)), 4);
  EXPECT_TRUE(world_.TraceWalk({0, 0, 0}, {200, 0, 0}).Stopped());
  // The end isn't needed; Walk itself reports a stop.
  Walk({0, 0, 500}, {320, 0, 500});
}

}  // namespace
}  // namespace world
