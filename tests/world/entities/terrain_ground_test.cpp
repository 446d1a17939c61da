/*
 * Puts entities on the sample game's real terrain and checks the heights they walk at, how a lying
 * thing tilts on a slope, and that a walk survives the end of the land. The fixture loads the
 * land, wraps it in a TerrainGround and hands the registry a plain pointer to it, so the tests
 * need only spawn records, order walks and read positions back.
 */
#include "world/entities/terrain_ground.h"

#include "../terrain/small_map.h"
#include "entity_tester.h"
#include "sample/files/game_files.h"
#include "world/terrain/world_settings.h"

namespace world {
namespace {

using engine::Vec3;

constexpr std::uint16_t Town = 0x61A8;
constexpr float Bridge = 26, RiverBed = -5;

// The registry in the sample game's own land, with its river and the bridge over it.
class TerrainGroundTest : public tests::EntityTester {
 protected:
  TerrainGroundTest() {
    constexpr std::string_view Subjects[] = {"map lists", "vale", "scenery"};
    for (const sample::GameFile& file : sample::MakeGameFiles(Subjects))
      map_.Put(file.Path, file.Bytes);
    const auto files = std::make_shared<gamedata::GameSnapshot>(*map_.Files());
    files->Data = files->Map;
    // The last two arguments are the two bytes of Town, 0x61A8, low byte first, so this is the
    // region that the spawned records name.
    land_ = std::make_unique<WorldTerrain>(engine_.Objects(), files, landSettings_, 0xA8, 0x61);
    land_->LoadRegionsAround(0);
    ground_ = std::make_unique<TerrainGround>(*land_);
    registry_.World = ground_.get();
  }
  EntityRecord& Put(std::uint32_t uniqueId, Vec3 at,
                    net::EntityKind kind = net::EntityKind::Monster) {
    net::SpawnRecord record = tests::Somebody(uniqueId, kind);
    record.Position = net::Place{Town, at.x, at.y, at.z};
    return Spawn(record);
  }

  tests::SmallMap map_;
  WorldSettings landSettings_;
  std::unique_ptr<WorldTerrain> land_;
  std::unique_ptr<TerrainGround> ground_;
};

TEST_F(TerrainGroundTest, SomeCrossTheBridgeWhileOthersWadeBelowIt) {
  EntityRecord& above = Put(1, {470, Bridge, 560});
  EntityRecord& below = Put(2, {430, RiverBed, 430});
  // Both orders give height 0, so the heights must come from the ground. One walks along x = 470,
  // the other along z = 430, and their ways cross at (470, 430).
  registry_.Movement.ApplyMovement({.UniqueId = 1, .Destination = net::Place{Town, 470, 0, 300}});
  registry_.Movement.ApplyMovement({.UniqueId = 2, .Destination = net::Place{Town, 510, 0, 430}});
  float highest = above.Position.y, highestBelow = below.Position.y;
  for (int frame = 0; frame < 200; ++frame) {
    engine_.StepFrame();
    if (std::fabs(above.Position.z - 430) < 10) highest = std::max(highest, above.Position.y);
    highestBelow = std::max(highestBelow, below.Position.y);
  }
  EXPECT_NEAR(highest, Bridge, 1);
  EXPECT_NEAR(highestBelow, RiverBed, 3);
  EXPECT_NEAR(above.Position.z, 300, 0.1);
  EXPECT_NEAR(below.Position.x, 510, 0.1);
}

TEST_F(TerrainGroundTest, ThingsLieFlatOnSlopes) {
  // The steepest place of the river's bank.
  Vec3 steep(470, 0, 200);
  for (float x = 300; x < 1600; x += 20)
    for (float z = 100; z < 1800; z += 20) {
      const Vec3 at = land_->TerrainPointAt(x, z);
      const float slope = land_->GroundNormal(at).y;
      // The normal's y is 1 on flat ground and shrinks as it steepens; 0.85 keeps out still
      // steeper places.
      if (slope > 0.85f && slope < land_->GroundNormal(steep).y) steep = at;
    }
  const Vec3 normal = land_->GroundNormal(steep);
  ASSERT_LT(normal.y, 0.98f);
  // Zero if the item does not lie exactly at that point, which makes the dot product 0 and fails
  // the test.
  const Vec3 up = Put(1, steep, net::EntityKind::Item).Position == steep
                      ? GroundSlopeRotation(registry_.World, steep) * Vec3(0, 1, 0)
                      : Vec3(0);
  EXPECT_GT(glm::dot(up, normal), 0.98f);
}

TEST_F(TerrainGroundTest, AWorldThatEndsIsAskedNoMore) {
  EntityRecord& entity = Put(1, {470, Bridge, 430});
  // Only the land goes; ground_ and the registry's pointer to it stay in place for the next walk.
  land_.reset();
  registry_.Movement.ApplyMovement({.UniqueId = 1, .Destination = net::Place{Town, 900, 0, 0}});
  Play(1);
  EXPECT_TRUE(std::isfinite(entity.Position.y));
}

}  // namespace
}  // namespace world
