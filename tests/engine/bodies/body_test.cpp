/*
 * Checks how a skeleton, a clip and a skinned mesh work together in one posed arm. The fixture
 * builds the arm, its bend and a single triangle bound to both bones. The tests then pose it at
 * once with SampleNow or frame by frame through the engine, and compare node poses, bounds and
 * baked corners with values worked out by hand.
 */
#include "engine/bodies/body.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"

namespace engine {
namespace {

// An arm of two bones, 2 long, that bends at the elbow from 0 to 90 degrees within a second.
class BodyTest : public testing::Test {
 protected:
  BodyTest() {
    auto skeleton = std::make_shared<Skeleton>();
    skeleton->Add("upper", -1, {.Position = {0, 1, 0}});
    skeleton->Add("lower", 0, {.Position = {2, 0, 0}});
    skeleton->Add("hand", 1, {.Position = {2, 0, 0}});
    body_ = &scene_.Create("Arm").Add<Body>(skeleton);
    bend_ = std::make_shared<AnimationClip>("bend", 1.0f, false);
    // Both keys keep the elbow 2 away from the shoulder, so only its turn changes: the hand goes
    // from (4, 1, 0) to (2, 3, 0).
    const AnimationClip::Key keys[] = {{0, {.Position = {2, 0, 0}}},
                                       {1, {Quat(Vec3(0, 0, glm::radians(90.0f))), {2, 0, 0}}}};
    bend_->SetTrack(1, keys);
    bend_->AddEvent(0.5f, "bent");

    const Vec3 corners[] = {{0, 1, 0}, {4, 1, 0}, {3, 1, 1}};
    const Vec3 normals[] = {{0, 1, 0}, {0, 1, 0}, {0, 1, 0}};
    // The first corner follows the upper bone, the second the lower one, and the third half of
    // each.
    const Vec4 weights[] = {{1, 0, 0, 0}, {1, 0, 0, 0}, {0.5f, 0.5f, 0, 0}};
    const Mesh::BoneNumbers bones[] = {{0}, {1}, {0, 1}};
    const std::uint32_t indices[] = {0, 1, 2};
    mesh_.SetPositions(corners);
    mesh_.SetNormals(normals);
    mesh_.SetSkin(weights, bones);
    mesh_.SetIndices(indices);
    skin_ = &body_->Owner().Add<Renderer>(mesh_);
    body_->Bind(*skin_, {0, 1});
  }
  static void ExpectNear(Vec3 a, Vec3 b) { EXPECT_LT(glm::distance(a, b), 1e-4) << a.x << a.y; }

  Engine engine_{{.Screen = ScreenKind::None}};
  Scene& scene_ = engine_.Objects();
  Mesh mesh_;
  Body* body_;
  Renderer* skin_;
  std::shared_ptr<AnimationClip> bend_;
};

TEST_F(BodyTest, FortySamplesInOneFrameGiveFortyPoses) {
  Object& hand = body_->ObjectOf(body_->FindNode("hand"));
  auto& playing = body_->Clips.Play(bend_);
  body_->SampleNow();
  const Bounds straight = skin_->WorldBounds();
  // Lower than the hand ever is, as its height starts at 1, so the first comparison holds too.
  float last = -1;
  for (int i = 1; i <= 40; ++i) {
    playing.Time = i / 40.0;
    body_->SampleNow();
    EXPECT_GT(hand.Position().y, last);
    last = hand.Position().y;
  }
  EXPECT_GT(skin_->WorldBounds().Greatest.y, straight.Greatest.y);
  EXPECT_LT(skin_->WorldBounds().Greatest.x, straight.Greatest.x);
  ExpectNear(hand.Position(), {2, 3, 0});
}

TEST_F(BodyTest, TheBakedPoseIsWhatShows) {
  body_->Owner().SetLocalScale(Vec3(2));
  body_->Clips.Play(bend_).Time = 1;
  body_->SampleNow();
  Mesh baked;
  // Corner 1 turns about the elbow at (2, 1, 0) to (2, 3, 0), and the owner's scale of 2 makes
  // that (4, 6, 0). Corner 2 is the mean of (3, 1, 1) and (2, 2, 1), doubled.
  BakePose(*skin_, baked);
  ExpectNear(baked.Positions()[0], {0, 2, 0});
  ExpectNear(baked.Positions()[1], {4, 6, 0});
  ExpectNear(baked.Positions()[2], {5, 3, 2});  // between both bones
  ExpectNear(baked.Normals()[1], {-1, 0, 0});
}

TEST_F(BodyTest, ATurnedNodeTakesAlongWhatHangsOnIt) {
  // The hand lies 4 along x from the shoulder, and a quarter turn about y lays that along -z.
  body_->SetTurn(0, Quat(Vec3(0, glm::radians(90.0f), 0)));
  body_->SampleNow();
  ExpectNear(body_->Pose(2).Position, {0, 1, -4});
  body_->ClearTurns();
  body_->SampleNow();
  ExpectNear(body_->Pose(2).Position, {4, 1, 0});
}

TEST_F(BodyTest, CulledBodiesKeepTimeAndEvents) {
  int heard = 0;
  body_->OnClipEvent = [&](const AnimationClip&, const AnimationClip::Event&) { ++heard; };
  engine_.Time().SetCaptureRate(10);
  body_->Culled = true;
  body_->Clips.Play(bend_);
  // Twelve frames of 0.1 seconds pass the event at 0.5 and the clip's end, while the pose stays at
  // rest until culling stops.
  for (int frame = 0; frame < 12; ++frame) engine_.StepFrame();
  EXPECT_EQ(heard, 1);
  ExpectNear(body_->Pose(2).Position, {4, 1, 0});
  body_->Culled = false;
  engine_.StepFrame();
  ExpectNear(body_->Pose(2).Position, {2, 3, 0});
}

TEST_F(BodyTest, APoseWaitsUntilSomebodyWouldSeeIt) {
  engine_.Time().SetCaptureRate(100);
  body_->Clips.Play(bend_);  // the hand goes 0.03 in a frame
  // The arc is about 3.14 long, so four frames of 0.031 exceed 0.1: some 25 poses, each a jump of
  // about 0.126.
  body_->LeastMove = 0.1f;
  int poses = 0;
  Vec3 last = body_->Pose(2).Position;
  for (int frame = 0; frame < 100; ++frame) {
    engine_.StepFrame();
    const Vec3 now = body_->Pose(2).Position;
    poses += now != last;
    EXPECT_LT(glm::distance(now, last), 0.15f);
    last = now;
  }
  EXPECT_GT(poses, 20);
  EXPECT_LT(poses, 40);
  // This clip has no track, so the arm returns to its rest pose, a move large enough to show in
  // the next frame.
  body_->Clips.Play(std::make_shared<AnimationClip>("straight", 1.0f, true));
  engine_.StepFrame();
  ExpectNear(body_->Pose(2).Position, {4, 1, 0});
}

}  // namespace
}  // namespace engine
