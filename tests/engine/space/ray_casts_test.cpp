/*
 * Casts rays, segments and spheres into a small scene and checks which objects they meet, in which
 * order and where. Each test has three kinds of collider on top of each other: a ground plane at
 * height 0, a mesh table at 10 and a box crate around 20. The tests then move, hide, destroy or
 * copy these objects and ask again, so they also show that queries follow the current state of the
 * scene.
 */
#include "engine/space/ray_casts.h"

#include <gmock/gmock.h>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/space/collider.h"
#include "engine/space/triangle_tree.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Falls from height 50 at x = z = 1. That lies on the diagonal shared by the table's two
// triangles, and the table must still be reported just once.
constexpr Ray Down{{1, 50, 1}, {0, -1, 0}};

// A shape of the app's own, such as the ground.
class Ground final : public Collider {
 public:
  Bounds Box() const override { return {{-1000, 0, -1000}, {1000, 0, 1000}}; }
  std::optional<Hit> Nearest(const Ray& ray, float length) const override {
    const float distance = -ray.Origin.y / ray.Direction.y;
    // Written as a negation so that NaN is refused too: a ray lying in the plane gives 0 / 0. A
    // level ray above it gives an infinite distance, which is refused as well.
    if (!(distance >= 0 && distance <= length)) return {};
    return Hit{distance, {0, 1, 0}};
  }
  void All(const Ray& ray, float length, std::vector<Hit>& hits) const override {
    if (const auto hit = Nearest(ray, length)) hits.push_back(*hit);
  }
  bool Touches(Vec3 center, float radius) const override { return std::abs(center.y) <= radius; }
};

class RayCasts : public testing::Test {
 protected:
  RayCasts() {
    engine.Objects().Create("ground").Add<Ground>();
    // Two triangles form a flat square from -1 to 1. The scale below stretches it to reach from -4
    // to 4.
    table.Add<MeshCollider>().Tree = std::make_shared<TriangleTree>(
        std::vector<Vec3>{{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}},
        std::vector<std::uint32_t>{0, 1, 2, 0, 2, 3});
    table.SetPosition({0, 10, 0});
    table.SetLocalScale({4, 1, 4});
    crate.Add<BoxCollider>();
    crate.SetPosition({0, 20, 0});
    // The box is one unit wide before scaling, so it reaches from 19 to 21 in height.
    crate.SetLocalScale({6, 2, 6});
  }
  std::vector<std::string> Through(const RayFilter& filter = {}) {
    std::vector<std::string> names;
    for (const RayHit& hit : CastRayThrough(Down, 100, filter)) names.push_back(hit.Object->Name());
    return names;
  }

  // The objects below are references into the engine, so it has to be declared before them.
  Engine engine{{.Screen = ScreenKind::None}};
  Object& table = engine.Objects().Create("table");
  Object& crate = engine.Objects().Create("crate");
};

TEST_F(RayCasts, HitEveryKindInOrder) {
  EXPECT_THAT(Through(), ElementsAre("crate", "table", "ground"));
  const auto hit = CastRay(Down, 100);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit->Object.Get(), &crate);
  // From 50 down to the top of the crate at 21.
  EXPECT_FLOAT_EQ(hit->Distance, 29);
  EXPECT_FLOAT_EQ(hit->Point.y, 21);
  EXPECT_EQ(hit->Normal, Vec3(0, 1, 0));
  // The crate is the nearest thing at 29, so a ray of length 28.9 meets nothing.
  EXPECT_FALSE(CastRay(Down, 28.9f));

  crate.SetRotation(glm::angleAxis(glm::radians(45.0f), Vec3(0, 0, 1)));
  const auto slanted = CastRay(Down, 100);
  // The top's normal (0, 1, 0), turned by 45 degrees about z, points to (-0.71, 0.71). The uneven
  // scale of the crate must not change its length or direction.
  EXPECT_NEAR(slanted->Normal.x, -std::sqrt(0.5f), 1e-5);
  EXPECT_NEAR(slanted->Normal.y, std::sqrt(0.5f), 1e-5);
}

TEST_F(RayCasts, AskOnlyWhatIsThereAndWanted) {
  table.SetLayer(5);
  // Every layer bit is set except the table's.
  EXPECT_THAT(Through({.Layers = ~(1u << 5)}), ElementsAre("crate", "ground"));
  crate.Find<BoxCollider>()->Trigger = true;
  EXPECT_THAT(Through({.Triggers = false}), ElementsAre("table", "ground"));
  table.SetActive(false);
  EXPECT_THAT(Through(), ElementsAre("crate", "ground"));
  table.SetActive(true);
  table.Find<Collider>()->SetEnabled(false);
  crate.Destroy();
  // Destroy takes effect for queries at once, before the next frame. The check after StepFrame
  // makes sure that nothing comes back or breaks once the frame has passed.
  EXPECT_THAT(Through(), ElementsAre("ground"));
  engine.StepFrame();
  EXPECT_THAT(Through(), ElementsAre("ground"));
}

TEST_F(RayCasts, SegmentsAndSpheres) {
  EXPECT_TRUE(IsBlocked({0, 12, 0}, {0, 9, 0}));
  // The mesh is hit on its back side too, so a thin table blocks from both directions.
  EXPECT_TRUE(IsBlocked({0, 9, 0}, {0, 12, 0})) << "from below";
  EXPECT_FALSE(IsBlocked({0, 12, 0}, {0, 10.1f, 0}));
  // A segment of no length has no direction to cast in and counts as free.
  EXPECT_FALSE(IsBlocked({0, 12, 0}, {0, 12, 0}));
  EXPECT_FALSE(IsBlocked({0, 20, 0}, {0, 25, 0})) << "out of the box it began in";

  const auto names = [](Vec3 center, float radius) {
    std::vector<std::string> found;
    for (const auto& collider : CollidersNear(center, radius))
      found.push_back(collider->Owner().Name());
    return found;
  };
  // The table ends at x = 4, 2 units from the center of the sphere, so the radii 1.9 and 2.1 lie
  // on either side of touching.
  EXPECT_THAT(names({6, 10, 0}, 1.9f), IsEmpty());
  EXPECT_THAT(names({6, 10, 0}, 2.1f), ElementsAre("table"));
  // The table is exactly 5 below, so touching at the very edge counts. The crate's underside at 19
  // is 4 above, and the ground is out of reach at 15.
  EXPECT_THAT(names({0, 15, 0}, 5), testing::UnorderedElementsAre("crate", "table"));
}

TEST_F(RayCasts, CopiesShareTheTree) {
  Object& copy = engine.Objects().Clone(table);
  copy.SetPosition({0, 30, 0});
  // The clone points to the same tree instead of building its own, yet it is hit at its own
  // position, above the crate.
  EXPECT_EQ(copy.Find<MeshCollider>()->Tree, table.Find<MeshCollider>()->Tree);
  EXPECT_THAT(Through(), ElementsAre("table", "crate", "table", "ground"));
}

}  // namespace
}  // namespace engine
