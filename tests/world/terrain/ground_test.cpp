/*
 * Checks the terrain's numbers: how points map to regions and game coordinates, and how high the
 * ground is. MapFrame converts between the three systems from a base region. The ground tests
 * compare Ground's heights with a calculation of their own and with rays cast at a TerrainCollider
 * built from the same regions, so that walking, drawing and ray hits agree. Rough heights are used
 * since flat land would hide a wrong diagonal or a swapped axis.
 */
#include "world/terrain/ground.h"

#include <gtest/gtest.h>

#include "small_map.h"
#include "world/terrain/terrain_collider.h"

namespace world {
namespace {

using engine::Vec2;
using engine::Vec3;

TEST(MapFrame, CountsRegionsAndCoordinatesFromTheBase) {
  const MapFrame frame{{168, 97}};
  const struct {
    Vec3 Point;
    RegionPlace Region;
    Vec2 Game;
  } cases[] = {
      {{0, 0, 0}, {168, 97}, {6336, 960}},
      {{820, 5, 680}, {168, 97}, {6418, 1028}},
      // West and south of the base regions count on downwards.
      {{-1, 0, -1}, {167, 96}, {6335.9f, 959.9f}},
      {{-1920.5f, 0, 3840}, {166, 99}, {6143.95f, 1344}},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(frame.RegionOf(each.Point), each.Region);
    const Vec2 game = frame.GameCoordinates(each.Point);
    EXPECT_NEAR(game.x, each.Game.x, 0.01f);
    EXPECT_NEAR(game.y, each.Game.y, 0.01f);
    const Vec3 back = frame.PointOfGame(game);
    EXPECT_NEAR(back.x, each.Point.x, 0.05f);
    EXPECT_NEAR(back.z, each.Point.z, 0.05f);
  }
  // The number is row * 256 + column: 97 * 256 + 168.
  EXPECT_EQ((RegionPlace{168, 97}.Id()), 25000);
  EXPECT_EQ(RegionPlace::Of(25000), (RegionPlace{168, 97}));
}

class GroundTest : public testing::Test {
 protected:
  GroundTest() {
    // Region (9, 9) is left out, so the corner to the south-west has no ground.
    for (const RegionPlace place : {RegionPlace{10, 10}, {9, 10}, {10, 9}})
      ground_.Add(
          {place, ground_.Frame().OriginOf(place),
           std::make_shared<gamedata::RegionFile>(tests::RegionOf(place, tests::RoughHeight))});
  }
  Ground ground_{MapFrame{{10, 10}}};
};

TEST_F(GroundTest, LiesWhereItsTrianglesAreDrawnAndWhereRaysHitIt) {
  std::vector<std::unique_ptr<TerrainCollider>> colliders;
  for (const TerrainRegion& region : ground_.Regions())
    colliders.push_back(std::make_unique<TerrainCollider>(region));
  // Inside cells, on their diagonals and borders, and on the borders of regions.
  for (const float x : {-1920.0f, -15.0f, -7.5f, -0.01f, 0.0f, 0.01f, 4.0f, 7.5f, 1904.9f})
    for (const float z : {-1915.0f, -11.0f, -0.01f, 0.0f, 4.0f, 11.0f, 30.0f}) {
      if (x < 0 && z < 0) continue;  // that region isn't there
      // Rounding down keeps the fraction between 0 and 1 west of the base too: x = -7.5 is cell
      // -1, halfway along.
      const float cellX = std::floor(x / 15), cellZ = std::floor(z / 15);
      const float alongX = x / 15 - cellX, alongZ = z / 15 - cellZ;
      const auto corner = [&](int dx, int dz) {
        // Region 10 begins at map point 10 * 128 = 1280, which is x = 0 here.
        return tests::RoughHeight(static_cast<int>(cellX) + dx + 1280,
                                  static_cast<int>(cellZ) + dz + 1280);
      };
      // The triangle below the diagonal has the corner to the east, the other that to the north.
      const float drawn = alongX >= alongZ
                              ? (1 - alongX) * corner(0, 0) + (alongX - alongZ) * corner(1, 0) +
                                    alongZ * corner(1, 1)
                              : (1 - alongZ) * corner(0, 0) + (alongZ - alongX) * corner(0, 1) +
                                    alongX * corner(1, 1);
      EXPECT_NEAR(ground_.HeightAt(x, z), drawn, 0.02f) << x << ", " << z;
      const engine::Ray down{{x, 500, z}, {0, -1, 0}};
      // It stays NAN if no collider is hit, and EXPECT_NEAR then fails.
      float hit = NAN;
      for (const auto& collider : colliders)
        if (const auto found = collider->Nearest(down, 1000)) hit = 500 - found->Distance;
      EXPECT_NEAR(hit, drawn, 0.02f) << x << ", " << z;
    }
  EXPECT_TRUE(std::isnan(ground_.HeightAt(-5, -5)));
  // Without ground the normal points straight up, not to NaN as the height does.
  EXPECT_EQ(ground_.NormalAt(-500, -500), Vec3(0, 1, 0));
  EXPECT_NEAR(glm::length(ground_.NormalAt(0, 0)), 1, 1e-5f);
}

TEST_F(GroundTest, StopsSlantingRaysAtTheFirstSlopeOnTheirWay) {
  const TerrainCollider collider(*ground_.Find({10, 10}));
  // Heights stay between -20 and 70, so a ray from 160 that falls 1 in 4 comes down within 720
  // units to the side. From 900 that is inside the one region whose collider is asked.
  for (int i = 0; i < 60; ++i) {
    const float turn = static_cast<float>(i) * 0.6f;
    const engine::Ray ray{{900, 160, 900},
                          glm::normalize(Vec3(std::cos(turn), -0.25f, std::sin(turn)))};
    // Slow and simple: in small steps until the ray is below the ground.
    float far = 0;
    while (ray.At(far).y > ground_.HeightAt(ray.At(far).x, ray.At(far).z)) far += 0.05f;
    const auto hit = collider.Nearest(ray, 5000);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->Distance, far, 0.1f);
    EXPECT_LT(glm::dot(hit->Normal, ray.Direction), 0);
    std::vector<engine::Collider::Hit> all;
    collider.All(ray, 5000, all);
    // The hits in All have to begin with the one that Nearest finds.
    EXPECT_NEAR(all.front().Distance, hit->Distance, 1e-3f);
  }
}

TEST(Ground, HasWaterInSquaresAndNothingInHoles) {
  gamedata::RegionFile file = tests::RegionOf({0, 0}, [](int, int) { return 5.0f; });
  file.Water[1].Height = 8;
  // Cells 2 and 3 of the first row cover x from 30 to 45 and from 45 to 60. A hole has neither
  // height nor collider, while blocked ground keeps both tests for walking and height apart.
  file.Flags[2] = gamedata::RegionFile::Hole;
  file.Flags[3] = gamedata::RegionFile::Blocked;
  Ground ground(MapFrame{{0, 0}});
  ground.Add({{0, 0}, {0, 0, 0}, std::make_shared<gamedata::RegionFile>(file)});
  EXPECT_FALSE(ground.WaterAt(239, 10));
  // Water squares are 240 wide, so the second one begins between these two points.
  EXPECT_EQ(ground.WaterAt(241, 10), 8);
  EXPECT_TRUE(std::isnan(ground.HeightAt(35, 5)));
  EXPECT_EQ(ground.HeightAt(29, 5), 5);
  EXPECT_TRUE(ground.BlockedAt(50, 5));
  EXPECT_FALSE(ground.BlockedAt(65, 5));
  const TerrainCollider collider(ground.Regions().front());
  EXPECT_FALSE(collider.Nearest({{35, 50, 5}, {0, -1, 0}}, 100));
}

}  // namespace
}  // namespace world
