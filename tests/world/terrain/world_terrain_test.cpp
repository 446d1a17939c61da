/*
 * Checks a WorldTerrain's whole life: opening, loading regions while frames run, reading ahead,
 * coping with missing or damaged files, dungeons and taking itself down. The fixture writes a
 * block of rough regions with 40 trees each, and Open makes a world on it based at (11, 10). Some
 * ground is there as soon as a load call returns, while the rest and the objects arrive over later
 * frames, so tests that need everything go through LoadAll first.
 */
#include "world/terrain/world_terrain.h"

#include <gtest/gtest.h>
#include <thread>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "small_map.h"
#include "support/until.h"
#include "world/terrain/land_ahead.h"
#include "world/terrain/world_settings.h"

namespace world {
namespace {

using engine::Vec3;

class WorldTerrainTest : public testing::Test {
 protected:
  WorldTerrainTest() {
    const std::string_view tiles = "6\tSAND\ttile/sand.ddj\n";
    map_.Put("tile2d.ifo", engine::AsBytes(tiles));
    map_.Put("object.ifo", engine::AsBytes("1\t0\tres/nature/tree.bsr\n2\t0\tres/house.bsr\n"));
    // Six columns by three rows, enough to move the centre four regions east of the base and still
    // find land.
    for (int column = 10; column < 16; ++column)
      for (int row = 9; row < 12; ++row) {
        gamedata::RegionFile file = tests::RegionOf({column, row}, tests::RoughHeight);
        file.Objects.assign(40, {1, {100, 0, 100}, 0, 1});
        map_.PutRegion({column, row}, file);
      }
  }
  std::unique_ptr<WorldTerrain> Open(int column = 11, int row = 10) {
    return std::make_unique<WorldTerrain>(engine_.Objects(), map_.Files(), settings_, column, row);
  }
  void LoadAll(WorldTerrain& world) {
    // Nine regions surround and include the base, with 40 objects each. The loop has no limit of
    // its own, and yielding lets other threads get on with their work between frames.
    while (world.IsLoading() || world.ObjectRoot()->Children().size() < 9 * 40) {
      engine_.StepFrame();
      std::this_thread::yield();
    }
  }

  tests::SmallMap map_;
  engine::Engine engine_{{.Screen = engine::ScreenKind::None}};
  WorldSettings settings_;
};

TEST_F(WorldTerrainTest, LeavesNothingBehindWithoutAMap) {
  // When a constructor throws, the destructor of that object doesn't run, so what the world had
  // already made must be released on the way out.
  const std::size_t before = engine_.Objects().LiveObjects();
  const auto none = std::make_shared<gamedata::GameSnapshot>();
  try {
    WorldTerrain world(engine_.Objects(), none, settings_, 1, 1);
    FAIL() << "opened";
  } catch (const std::runtime_error& error) {
    EXPECT_STREQ(error.what(), "Map.pk2 not loaded");
  }
  EXPECT_EQ(engine_.Objects().LiveObjects(), before);
}

TEST_F(WorldTerrainTest, LoadsWhatIsNearAndDropsWhatIsFar) {
  const auto world = Open();
  world->LoadRegionsAround(1);
  EXPECT_TRUE(world->IsReady());
  // The base region can be asked right away; its neighbours are checked after LoadAll.
  EXPECT_FALSE(std::isnan(world->GroundHeightAt(5, 5)));
  EXPECT_EQ(world->GroundKindAt({5, 0, 5}), "SAND");
  LoadAll(*world);
  EXPECT_EQ(world->ObjectCount(), 9 * 40);
  EXPECT_FALSE(std::isnan(world->GroundHeightAt(-5, -5)));
  // x = -5 is 1915 into column 10 and z = 1925 is 5 into row 11; the region number 0x0B0A holds
  // the row in its high byte.
  EXPECT_EQ(world->ToRegion({-5, 7, 1925}), (net::Place{0x0B0A, 1915, 7, 5}));

  // The new centre lies in column 15, whose surroundings aren't loaded yet.
  world->SetStreamingCentre({4 * 1920.0f, 0, 5});
  EXPECT_TRUE(world->IsLoading());
  world->DropRegion(10, 10);
  EXPECT_TRUE(std::isnan(world->GroundHeightAt(-5, 5)));
  EXPECT_FALSE(world->IsRegionLoaded(10, 10));
  // Ten units around x = 0 reach into the dropped region to the west, which has to be there when
  // the call returns, without a frame in between.
  world->LoadGroundWithin({0, 0, 5}, 10);
  EXPECT_FALSE(std::isnan(world->GroundHeightAt(-5, 5)));
}

TEST_F(WorldTerrainTest, BeginsOnLandThatWasReadAhead) {
  const auto files = map_.Files();
  LandAhead ahead;
  const auto read = [&](RegionPlace place) {
    // IsReady both asks for a place and tells whether it has been read, so it is called until it
    // says yes.
    return tests::Until([&] { return ahead.IsReady(files, place, -1); }, [] {});
  };
  ASSERT_TRUE(read({11, 10}));
  // The region on disk is now damaged; if the world read it again instead of using what it is
  // handed, it would not be ready.
  map_.Put("region/11x10.rgn", engine::AsBytes("TRGN"));  // nobody needs it any more
  WorldTerrain world(engine_.Objects(), files, settings_, 11, 10, ahead.Take(files, {11, 10}));
  world.LoadRegionsAround(1);
  EXPECT_TRUE(world.IsReady());
  LoadAll(world);
  ASSERT_TRUE(read({12, 10}));
  EXPECT_FALSE(ahead.Take(files, {11, 10})) << "that is another place";
  ahead.Forget({12, 10});
  EXPECT_FALSE(ahead.Take(files, {12, 10}));
  EXPECT_TRUE(tests::Until(
      [&] {
        // Both are asked before the answers are joined, as a short-circuit would leave the second
        // one out. Asking for one place must not throw away the other, or the two would undo each
        // other's reading for good.
        const bool one = ahead.IsReady(files, {10, 10}, -1),
                   other = ahead.IsReady(files, {12, 10}, -1);
        return one && other;
      },
      [] {}))
      << "two that ask in turns";
}

TEST_F(WorldTerrainTest, SaysOnceWhatIsMissingOrDamagedAndGoesOn) {
  map_.Put("region/12x10.rgn", engine::AsBytes("TRGN"));
  const auto world = Open();
  for (int i = 0; i < 3; ++i) {
    // Each region is tried three times but may add a single line to the log.
    world->LoadTerrainRegion(12, 10);
    world->LoadTerrainRegion(50, 60);
  }
  EXPECT_EQ(world->LoadLog,
            (std::vector<std::string>{"environment.ifo: it is missing",
                                      "region 12x10: Not a region: it ends too early",
                                      "region 50x60: it is missing"}));
  // A damaged region counts as loaded, which keeps it from being tried over and over. Having no
  // ground, it gives back the height of the point asked about, or 0 where there is none.
  EXPECT_TRUE(world->IsRegionLoaded(12, 10));
  EXPECT_EQ(world->GroundHeightAt({1925, 7, 5}), 7);
  EXPECT_EQ(world->TerrainPointAt(1925, 5), Vec3(1925, 0, 5));
}

TEST_F(WorldTerrainTest, EndsWhileItLoadsAndLeavesTheCountsLevel) {
  // The first frame runs before counting, so what the engine itself sets up then isn't mistaken
  // for something left behind.
  engine_.StepFrame();
  const std::size_t objects = engine_.Objects().LiveObjects(),
                    components = engine_.Objects().LiveComponents();
  for (int entry = 0; entry < 20; ++entry) {
    const auto world = Open();
    world->LoadRegionsAround(1);
    // Between 0 and 3 frames pass, so the world is taken down at different stages of its loading.
    for (int frame = 0; frame < entry % 4; ++frame) engine_.StepFrame();
    world->DisposeWorld();
    engine_.StepFrame();
    EXPECT_EQ(engine_.Objects().LiveObjects(), objects);
  }
  EXPECT_EQ(engine_.Objects().LiveComponents(), components);
}

TEST_F(WorldTerrainTest, HasRoomsAndFloorsBelowTheGround) {
  map_.Put("object.ifo", engine::AsBytes("9\t0\tres/hall.bsr\n"));
  gamedata::WalkingFile floor;
  std::string_view("STONE").copy(floor.GroundKind.data(), floor.GroundKind.size());
  floor.Triangles = {{Vec3(-100, 0, -100), Vec3(100, 0, -100), Vec3(0, 0, 200)}};
  // The file is found by the object's number, 9, in the list above.
  map_.PutFile("navmesh/object/9.cel", floor);
  gamedata::DungeonFile file;
  file.Name = "Barrow";
  file.Areas = {{"RN_UPPER", "FLOOR_1", 1}, {"RN_LOWER", "FLOOR_2", 2}};
  file.Rooms.resize(2);
  file.Rooms[0].Box = {{-200, -10, -200}, {200, 50, 200}};
  file.Rooms[1].Box = {{-200, -110, -200}, {200, -50, 200}};
  file.Rooms[1].AreaNumber = 1;
  // The same hall is placed twice, at height 0 for the first room and at -100 for the second.
  file.Models = {{{9, {0, 0, 0}, 0, 1}, 0}, {{9, {0, -100, 0}, 0, 1}, 1}};
  // The file is named after the dungeon's number in hexadecimal.
  map_.PutFile("dungeon/8012.dgn", file);

  const auto world = Open();
  // A dungeon without a file is refused, and the world stays outside of any.
  EXPECT_FALSE(world->LoadDungeon(0x8013));
  EXPECT_FALSE(world->IsDungeon());
  EXPECT_EQ(world->LoadDungeon(0x8012), 2);
  EXPECT_TRUE(world->IsDungeon() && world->IsReady());
  EXPECT_EQ(world->GroundHeightAt(0, 0), 0);
  EXPECT_EQ(world->GroundHeightAt({0, -95, 0}), -100);
  EXPECT_EQ(world->GroundKindAt({0, 0, 0}), "STONE");
  // In a dungeon the base region adds nothing: the point is just divided by ten, and ToRegion
  // below keeps it unchanged beside the dungeon's number.
  EXPECT_EQ(world->GameCoordinates({50, 0, -20}), engine::Vec2(5, -2));
  EXPECT_EQ(world->ToRegion({50, 0, -20}), (net::Place{0x8012, 50, 0, -20}));
  // Height -90 falls into the second room, whose area number 1 picks the entry with floor 2. At
  // 500 no room contains the point, so there is no name.
  EXPECT_EQ(world->MapTileName({0, -90, 0}, 128, 127), "minimap_d/barrow_2_128x127.ddj");
  EXPECT_EQ(world->MapTileName({0, 500, 0}, 128, 127), "");
  // Point 0 is the corner of tile (128, 128) and a tile is 1920 wide. 960 is halfway into column
  // 128; -480 rounds down to row 127 and lies 0.75 into it.
  const WorldTerrain::MapTile tile = world->MapTileAt({960, 0, -480});
  EXPECT_EQ(tile.Column, 128);
  EXPECT_EQ(tile.Row, 127);
  EXPECT_EQ(tile.Within, engine::Vec2(0.5f, 0.75f));
  world->SetStreamingCentre({0, -90, 0});
  // The current area follows the streaming centre, which was just moved into the lower room.
  EXPECT_EQ(world->AreaNameKey(*world->CurrentArea()), "RN_LOWER");
  EXPECT_EQ(world->ObjectCount(), 2);
  engine_.StepFrame();
  EXPECT_EQ(world->ObjectRoot()->Children().size(), 2u);
}

}  // namespace
}  // namespace world
