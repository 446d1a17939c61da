/*
 * Checks that a rider and his mount act as one: they lean and stand together, a tap on either
 * means the rider, and they are hidden together. Both are spawned with generated box bodies on a
 * sloping ground. The bodies are then rebuilt in turn, since either may arrive later than the
 * other.
 */
#include "world/entities/riders.h"

#include <algorithm>

#include "engine/graphics/camera.h"
#include "engine/platform/maths.h"
#include "game_tester.h"
#include "sample/files/models/model_files.h"
#include "world/entities/entity_picking.h"

namespace world {
namespace {

// Height and normal have to agree: a rise of 0.4 per unit of x gives the normal (-0.4, 1, 0), a
// lean of about 22 degrees.
struct Slope : tests::MadeGround {
  Slope() {
    Height = [](engine::Vec3 point) { return 0.4f * point.x; };
  }
  engine::Vec3 GroundNormal(engine::Vec3) const override {
    return glm::normalize(engine::Vec3(-0.4f, 1, 0));
  }
};

class RidersTest : public tests::GameTester {
 protected:
  RidersTest() {
    sample::Shape box("box");
    // Two units wide and nine high, so there is something to hit at the belly as well as at the
    // head.
    box.Box({"wood"}, {-1, 0, -1}, {1, 9, 1});
    ReadGame({}, sample::ModelFiles("mob/china/mangnyang", {}, {box}));
    registry_.World = &slope_;
  }
  // Returns only after loading, so the caller can use Body at once.
  EntityRecord& Come(std::uint32_t id, net::EntityKind kind, std::uint32_t ride = 0) {
    net::SpawnRecord spawn = tests::Somebody(id, kind);
    spawn.RefId = 1933;
    spawn.RideId = ride;
    registry_.SpawnOrQueue(spawn);
    EXPECT_TRUE(AllHaveBodies());
    return *registry_.Entities.Find(id);
  }
  void Rebuild(EntityRecord& one) {
    registry_.Bodies.Rebuild(one);
    EXPECT_TRUE(AllHaveBodies());
  }

  Slope slope_;
};

TEST_F(RidersTest, LeanWithTheirMountsWhicheverBodyIsNew) {
  constexpr std::uint32_t Mount = 5, Rider = 6;
  EntityRecord& rider = Come(Rider, net::EntityKind::Character, Mount);
  EXPECT_FALSE(rider.InSaddle) << "the mount isn't there yet";
  EntityRecord& mount = Come(Mount, net::EntityKind::Pet);
  mount.Creep = 100u << 24 | 100u << 16;  // leans as the ground does
  // Fetches both roots anew on each call, because Rebuild replaces the bodies.
  const auto sits = [&] {
    // Three seconds, enough for the lean to settle after a new body has come.
    for (int frame = 0; frame < 60; ++frame) engine_.StepFrame();
    // As a picture of this frame, which may be asked for only now, shows them.
    const engine::Object &above = rider.Body->Root(), &below = mount.Body->Root();
    // A dot product above 0.999 allows less than 3 degrees between the two directions.
    return rider.InSaddle && glm::dot(above.Up(), slope_.GroundNormal({})) > 0.999f &&
           glm::dot(above.Up(), below.Up()) > 0.999f &&
           glm::distance(above.Position(), below.Position()) < 0.01f;
  };
  EXPECT_TRUE(sits());
  EXPECT_TRUE(registry_.Riders.IsRiddenMount(Mount));
  Rebuild(mount);
  EXPECT_TRUE(sits());
  Rebuild(rider);
  EXPECT_TRUE(sits());

  // Whoever taps the mount, or the head above it, means him.
  engine::Object& eye = engine_.Objects().Create("Camera");
  const auto& camera = eye.Add<engine::Camera>();
  eye.SetPosition(rider.Position + engine::Vec3(0, 5, 60));
  eye.SetRotation(engine::LookRotation({0, 0, -1}));
  for (const engine::Vec3 point : {mount.Position + engine::Vec3(0, 2, 0), rider.Head()})
    EXPECT_EQ(PickEntityAtScreenPoint(registry_, camera, engine::Vec2(camera.WorldToScreen(point)),
                                      false),
              Rider);
  // One pixel beyond the tolerance around a tap, which is 5 percent of the target's height but at
  // least 18. At a height of 64 that is 3.2 against 18, so 19 pixels aside.
  const float aside = std::max(0.05f * camera.TargetSize().y, 18.0f) + 1;
  const auto belly = engine::Vec2(camera.WorldToScreen(mount.Position + engine::Vec3(0, 2, 0)));
  EXPECT_EQ(PickEntityAtScreenPoint(registry_, camera, belly + engine::Vec2(aside, 0), false), 0u)
      << "the ground beside them";
  eye.Destroy();

  rider.Body->SetSight(BodyModel::Sight::Look, 0);  // he hides himself
  engine_.StepFrame();
  // Only the rider was hidden; his mount follows within a frame.
  EXPECT_FALSE(mount.Body->IsShown());
  registry_.DespawnEntity(Mount, true);
  engine_.StepFrame();
  // With the mount gone, the rider leaves the saddle although his RideId wasn't touched here.
  EXPECT_FALSE(rider.InSaddle);
}

}  // namespace
}  // namespace world
