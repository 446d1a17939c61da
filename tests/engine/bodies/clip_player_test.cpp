/*
 * Checks how a player blends clips, keeps their time and tells their events, on a skeleton of a
 * single node. Slide makes clips whose x gives away their time and weight, X samples the blend
 * without moving time, and Advance moves time and gathers the names of events in the order they
 * come.
 */
#include "engine/bodies/clip_player.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// One node that moves along x: from 0 to `far` within a second.
std::shared_ptr<AnimationClip> Slide(float far, bool loops) {
  auto clip = std::make_shared<AnimationClip>("slide", 1.0f, loops);
  const AnimationClip::Key keys[] = {{0, {}}, {1, {.Position = {far, 0, 0}}}};
  clip->SetTrack(0, keys);
  return clip;
}

class ClipPlayerTest : public testing::Test {
 protected:
  ClipPlayerTest() { skeleton_.Add("root", -1, {.Position = {0, 5, 0}}); }
  float X() {
    NodePose pose, scratch;
    player_.Sample(skeleton_, {&pose, 1}, {&scratch, 1});
    return pose.Position.x;
  }
  void Advance(double seconds) {
    player_.Advance(seconds, [this](const AnimationClip&, const AnimationClip::Event& event) {
      heard_ += event.Name;
    });
  }

  Skeleton skeleton_;
  ClipPlayer player_;
  std::string heard_;
};

TEST_F(ClipPlayerTest, FadesFromOneClipToTheNextAndForgetsTheFirst) {
  player_.Play(Slide(0, true));
  Advance(0.1);
  player_.Play(Slide(10, false), 0.2f);
  EXPECT_FLOAT_EQ(X(), 0);
  // Half of the fade of 0.2 seconds is over and the new clip stands at 1, so the blend gives 0.5.
  // At its end the old clip is dropped.
  Advance(0.1);
  EXPECT_NEAR(X(), 0.5, 1e-5);  // half of the way to 1
  Advance(0.1);
  EXPECT_NEAR(X(), 2, 1e-5);
  EXPECT_EQ(player_.All().size(), 1u);
  Advance(5);
  EXPECT_NEAR(X(), 10, 1e-5) << "a clip that doesn't loop holds its end";
  EXPECT_TRUE(player_.Current()->Ended());
  player_.Stop();
  EXPECT_FLOAT_EQ(X(), 0);
}

TEST_F(ClipPlayerTest, SpeedWeightAndSwitchCount) {
  player_.Play(Slide(10, true)).Speed = 2;
  Advance(0.25);
  EXPECT_NEAR(X(), 5, 1e-5);
  player_.Speed = 0;
  Advance(0.25);
  EXPECT_NEAR(X(), 5, 1e-5);
  player_.Play(Slide(0, true), 0.5f);
  // Weights count by their share: 5 * 3 / (3 + 1) + 0 * 1 / 4 = 3.75.
  player_.All()[0].Weight = 3;
  player_.All()[1].Weight = 1;
  EXPECT_NEAR(X(), 3.75, 1e-5);
  player_.All()[0].Enabled = false;
  EXPECT_NEAR(X(), 0, 1e-5);
}

TEST_F(ClipPlayerTest, EachPassTellsEachEventOnce) {
  const auto walk = Slide(1, true);
  walk->AddEvent(0.5f, "r");
  walk->AddEvent(0, "l");
  walk->AddEvent(1, "e");
  player_.Play(walk);
  // Steps of 0.125 are exact in binary and land right on the events. After 2.5 seconds the "r" at
  // that very moment is still untold; it belongs to the next step.
  for (int step = 0; step < 20; ++step) Advance(0.125);
  EXPECT_EQ(heard_, "lrelrel");
  heard_.clear();
  Advance(0.3);  // from half on
  EXPECT_EQ(heard_, "r");
  heard_.clear();
  Advance(2);
  EXPECT_EQ(heard_, "elrelr");

  heard_.clear();
  // Without a limit, one step would tell the events of about 1e29 passes.
  player_.Current()->Speed = 1e30f;  // from a damaged file
  Advance(0.1);
  EXPECT_LT(heard_.size(), 100u);

  heard_.clear();
  const auto strike = Slide(1, false);
  strike->AddEvent(1, "hit");
  player_.Play(strike, 0.1f);  // the steps of the walk fade out unheard
  // The clip ends after 1 second of these 2.5, and its last event must come once, not in each step
  // that follows.
  for (int step = 0; step < 5; ++step) Advance(0.5);
  EXPECT_EQ(heard_, "hit");
}

}  // namespace
}  // namespace engine
