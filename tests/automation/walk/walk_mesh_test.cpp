#include "automation/walk/walk_mesh.h"

#include <gtest/gtest.h>
#include <random>

#include "vale.h"

namespace automation {
namespace {

using engine::Vec2;
using engine::Vec3;

// Points are X and Y as the player reads them.
class WalkMeshTest : public testing::Test {
 protected:
  std::optional<WalkMesh::Way> Find(Vec2 from, Vec2 to) {
    mesh_.BeginSearch();
    const auto start = mesh_.GroundNear(from * 10.0f, {});
    return mesh_.Find(start, mesh_.GroundNear(to * 10.0f, start), [] { return true; });
  }
  WalkMesh mesh_{tests::ValeFiles(), -1};
};

// What feet themselves say of the ways around the town: they can be walked as they are.
TEST_F(WalkMeshTest, FindsWaysThatCanBeWalked) {
  const world::Footing feet = tests::ValeFooting();
  std::mt19937 random(7);
  std::uniform_real_distribution<float> x(6200, 6700), y(800, 1130);
  int legs = 0, stopped = 0;
  for (int i = 0; i < 100; ++i) {
    const auto way = Find({x(random), y(random)}, {x(random), y(random)});
    if (!way) continue;
    Vec3 at = way->Corners.front();
    at.y = feet.SurfaceAt(at.x, at.y + 50, at.z)->Height;
    for (std::size_t next = 1; next < way->Corners.size(); ++next, ++legs) {
      const world::WalkTrace trace = feet.Trace(at, way->Corners[next]);
      if (trace.Stopped()) ++stopped;
      at = {way->Corners[next].x, trace.End.y, way->Corners[next].z};
    }
  }
  EXPECT_GT(legs, 300);
  EXPECT_LT(stopped, legs / 100);
}

// Who wants out of the town goes through a gate, and not through a gap at a corner of its wall.
TEST_F(WalkMeshTest, LeavesTheTownByItsGates) {
  constexpr float ByAGate = 600;  // units; the straight way is less than half as long
  for (const float x : {6332.0f, 6453.0f}) {
    const auto way = Find({x, 1063}, {x, 1082});
    ASSERT_TRUE(way) << x;
    EXPECT_GT(way->Length, ByAGate) << x;
  }
}

// One look for a way ends where it has touched all that it may, and the next one goes on from
// there.
TEST_F(WalkMeshTest, PutsLongWaysTogether) {
  const Vec2 quay(6418, 1019), pass(6432, 1576);
  const auto whole = Find(quay, pass);
  ASSERT_TRUE(whole);
  mesh_.LimitSearch(32);
  const auto pieces = Find(quay, pass);
  ASSERT_TRUE(pieces);
  EXPECT_EQ(pieces->Corners.back(), whole->Corners.back());
  EXPECT_LT(pieces->Length, whole->Length * 1.5f);
}

TEST_F(WalkMeshTest, KnowsWhoStandsOnTheBridgeAndWhoBelow) {
  mesh_.BeginSearch();
  // In the middle, beside the parapet, and in the ford below the arch.
  EXPECT_NEAR(mesh_.SpotOf({63830, 26, 10030}).Point.y, 26, 3);
  EXPECT_NEAR(mesh_.SpotOf({63817, 21.4f, 9960}).Point.y, 21, 6);
  EXPECT_NEAR(mesh_.SpotOf({63830, -5, 10030}).Point.y, -5, 3);
}

TEST_F(WalkMeshTest, TakesTheNearestGroundToARoofAndARiver) {
  mesh_.BeginSearch();
  const auto square = mesh_.SpotOf({64180, 12, 10280});
  ASSERT_TRUE(square);
  const Vec2 roof = Vec2(6336 + 56, 960 + 104), river(6336 + 30, 960 + 43);
  for (const Vec2 tapped : {roof, river}) {
    const auto ground = mesh_.GroundNear(tapped * 10.0f, square);
    ASSERT_TRUE(ground) << tapped.x;
    EXPECT_LT(glm::distance(Vec2(ground.Point.x, ground.Point.z), tapped * 10.0f), 200);
    EXPECT_TRUE(mesh_.Find(square, ground, [] { return true; })) << tapped.x;
  }
}

TEST_F(WalkMeshTest, NoWayLeadsIntoTheFold) {
  const Vec2 meadow(6400, 810), fold(6369, 791);
  EXPECT_TRUE(Find(meadow, {6390, 800}));
  EXPECT_FALSE(Find(meadow, fold));
  EXPECT_TRUE(Find(fold, {6371, 793})) << "who is in it can walk there";
}

}  // namespace
}  // namespace automation
