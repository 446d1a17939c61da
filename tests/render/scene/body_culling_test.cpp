/*
 * Turns the camera away from a standing body and back, and checks when BodyCulling marks it as
 * culled and what that does to its pose. The fixture adds the culling to the registry's object, so
 * it takes effect as the engine steps its frames. A mirror image in water keeps a body from being
 * culled, while a hidden world culls it even in full view. The plain view test is checked by
 * itself with made-up planes.
 */
#include "render/scene/body_culling.h"

#include "../../world/entities/game_tester.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_world.h"
#include "render/scene/water_reflection.h"
#include "world/terrain/view_state.h"

namespace render {
namespace {

using engine::Vec3;

class BodyCullingTest : public tests::GameTester {
 protected:
  BodyCullingTest() {
    registry_.World = &ground_;
    camera_.Owner().SetPosition({0, 10, -200});
    registry_.Owner().Add<BodyCulling>(registry_, view_);
  }

  tests::MadeGround ground_;
  world::ViewState view_;
  engine::Camera& camera_ = [this]() -> engine::Camera& {
    auto& camera = engine_.Objects().Create("Camera").Add<engine::Camera>();
    camera.IsMain = true;
    return camera;
  }();
};

TEST_F(BodyCullingTest, WhoComesIntoViewStandsInHisNewPose) {
  ReadGame({"people", "clothes", "weapons", "beasts", "things", "shine"});
  net::SpawnRecord somebody = tests::Somebody(7, net::EntityKind::Character);
  somebody.RefId = 1907;
  registry_.SpawnOrQueue(somebody);
  ASSERT_TRUE(AllHaveBodies());
  world::BodyModel& body = *registry_.Entities.Find(7)->Body;
  const auto play = [&](int frames) {
    for (int i = 0; i < frames; ++i) engine_.StepFrame();
  };
  play(10);
  EXPECT_FALSE(body.IsCulled());

  camera_.Owner().SetRotation(engine::Quat(Vec3(0, 3.14f, 0)));
  play(1);
  EXPECT_TRUE(body.IsCulled());
  const auto poses = [&] {
    std::vector<Vec3> places;
    for (int node = 0; node < static_cast<int>(body.Poser()->Nodes().Nodes().size()); ++node)
      places.push_back(body.Poser()->Pose(node).Position);
    return places;
  };
  const auto old = poses();
  // Nine frames more and not a node has moved: a culled body is not posed. In the frame it is seen
  // again it must already stand in a newer pose.
  play(9);
  EXPECT_EQ(poses(), old);
  camera_.Owner().SetRotation({1, 0, 0, 0});
  play(1);
  EXPECT_FALSE(body.IsCulled());
  EXPECT_NE(poses(), old);

  camera_.Owner().SetRotation(engine::Quat(Vec3(1.05f, 0, 0)));
  play(1);
  EXPECT_TRUE(body.IsCulled()) << "he stands above the picture";
  camera_.Owner().SetRotation({1, 0, 0, 0});
  play(1);
  WaterReflection::LastHeight = -40;
  // A reflection counts only while it is recent, so it is dated to this frame; the -100 further
  // down makes it too old again.
  WaterReflection::LastFrame = engine::renderWorld.Frame();
  camera_.Owner().SetRotation(engine::Quat(Vec3(1.05f, 0, 0)));
  play(1);
  EXPECT_FALSE(body.IsCulled()) << "he is mirrored below";
  WaterReflection::LastFrame = -100;

  view_.WorldHidden = true;
  play(1);
  EXPECT_TRUE(body.IsCulled());
}

TEST(BodyInViewTest, LeavesRoomAroundTheBody) {
  // Only the left side counts: x at least 0.
  engine::Frustum planes;
  // At height 0 these planes have 1000 to spare, so they do not decide anything here.
  for (engine::Plane& plane : planes.Planes) plane = {{0, 1, 0}, 1000};
  planes.Planes[0] = {{1, 0, 0}, 0};
  // The room is about 40 for a body of height 0, which counts as 20 tall, and about 100 for one
  // that is 100 tall.
  EXPECT_TRUE(BodyCulling::BodyInView(planes, {-39, 0, 0}, 0)) << "at least 20 tall";
  EXPECT_FALSE(BodyCulling::BodyInView(planes, {-41, 0, 0}, 0));
  EXPECT_TRUE(BodyCulling::BodyInView(planes, {-99, 0, 0}, 100));
  EXPECT_FALSE(BodyCulling::BodyInView(planes, {-101, 0, 0}, 100));
}

}  // namespace
}  // namespace render
