/*
 * Checks the clocks, the frame pacing and the random numbers with times passed in by hand, so that
 * no test really waits. The clock tests feed real moments to BeginFrame or BackgroundStep and
 * compare the game time that comes of them. The pacing test adds up simulated work and pauses.
 */
#include "engine/core/clock.h"

#include <gtest/gtest.h>

#include "engine/core/frame_pacing.h"
#include "engine/core/random.h"

namespace engine {
namespace {

TEST(Clocks, ScaleAndCapTheGameButNeverTheRealTime) {
  Clocks clocks;
  clocks.BeginFrame(0.1);
  clocks.SetScale(2);
  EXPECT_DOUBLE_EQ(clocks.Time(), 0.1);
  clocks.BeginFrame(0.2);
  EXPECT_DOUBLE_EQ(clocks.FrameTime(), 0.2);
  // The cap comes after the scale: 4.8 real seconds at a scale of 2 would give 9.6, and 0.666
  // remains.
  clocks.BeginFrame(5);  // a frame that took too long
  EXPECT_DOUBLE_EQ(clocks.FrameTime(), 0.666);
  EXPECT_DOUBLE_EQ(clocks.RealFrameTime(), 4.8);
  clocks.SetScale(1);
}

TEST(Clocks, PassAllOfALateBackgroundStepInPieces) {
  Clocks clocks;
  clocks.BeginFrame(0.1);
  clocks.BackgroundStep(12.3);
  EXPECT_DOUBLE_EQ(clocks.RealTime(), 12.3);
  EXPECT_DOUBLE_EQ(clocks.Time(), 0.1);
  int pieces = 0;
  // A background step only leaves game time owing. The 12.2 seconds make 24 pieces of 0.5 and one
  // of 0.2.
  for (; clocks.PassGameTime(0.5); ++pieces) EXPECT_LE(clocks.FrameTime(), 0.5);
  EXPECT_EQ(pieces, 25);
  EXPECT_NEAR(clocks.Time(), 12.3, 1e-9);
  clocks.BackgroundStep(14.3);
  // The 2 seconds still owing go into Time but not into FrameTime, which holds only the last 0.1.
  clocks.BeginFrame(14.4);  // nobody has moved anything meanwhile
  EXPECT_NEAR(clocks.Time(), 14.4, 1e-9);
  EXPECT_NEAR(clocks.FrameTime(), 0.1, 1e-9);
  EXPECT_EQ(clocks.Frame(), 2);
}

TEST(Clocks, LetALateFramesTimePassBeforeIt) {
  Clocks clocks;
  double lived = 0;
  clocks.CatchesUp = [&] {
    while (clocks.PassGameTime(0.5)) lived += clocks.FrameTime();
  };
  clocks.BeginFrame(0.1);
  EXPECT_EQ(lived, 0);
  // The frame is 2 seconds late: all but LongestFrame passes in pieces through CatchesUp, and the
  // frame itself takes the rest.
  clocks.BeginFrame(2.1);
  EXPECT_NEAR(lived, 2 - Clocks::LongestFrame, 1e-9);
  EXPECT_DOUBLE_EQ(clocks.FrameTime(), Clocks::LongestFrame);
  EXPECT_NEAR(clocks.Time(), 2.1, 1e-9);
}

TEST(Clocks, AdvanceByTheCaptureRateHoweverLongAFrameTakes) {
  Clocks clocks;
  clocks.SetCaptureRate(25);
  clocks.SetScale(0.5);
  // Each frame counts 1/25 second at half speed, so 50 frames make 1 game second, though 150 real
  // ones pass.
  for (int frame = 1; frame <= 50; ++frame) clocks.BeginFrame(frame * 3.0);
  EXPECT_DOUBLE_EQ(clocks.Time(), 1);
  EXPECT_DOUBLE_EQ(clocks.RealTime(), 150);
}

// Frames in ten seconds, each with so much work.
int FramesIn10Seconds(FramePacing& pacing, double work) {
  int frames = 0;
  for (double now = 0; now < 10; ++frames) {
    // Every seventh frame takes twice the work, so the pause has to even it out.
    now += frames % 7 == 0 ? work * 2 : work;
    now += pacing.Pause(now, false);
  }
  return frames;
}

TEST(FramePacing, MeetsItsRate) {
  FramePacing pacing;
  for (const int rate : {10, 30, 60}) {
    pacing.SetTargetRate(rate);
    EXPECT_NEAR(FramesIn10Seconds(pacing, 0.004), rate * 10, 1);
    // A fresh pacing, so that nothing of the last rate carries over.
    pacing = {};
  }
  EXPECT_NEAR(FramesIn10Seconds(pacing, 0.001), 600, 1);  // left to the platform: as it refreshes
  pacing = {};
  pacing.SetSyncCount(2);
  EXPECT_NEAR(FramesIn10Seconds(pacing, 0.001), 300, 1);
}

TEST(Random, IsTheSameOnEverySystemAndStaysInItsRange) {
  Random random(0);
  EXPECT_EQ(random.Next(), 0xE220A8397B1DCDAFu);
  EXPECT_EQ(random.Next(), 0x6E789E6AA1B965F4u);
  bool low = false, high = false;
  for (int i = 0; i < 1000; ++i) {
    const int number = random.Integer(-2, 3);
    EXPECT_TRUE(number >= -2 && number < 3);
    low |= number == -2;
    high |= number == 2;
    const float part = random.Float(-1, 1);
    EXPECT_TRUE(part >= -1 && part <= 1);
  }
  EXPECT_TRUE(low && high);
  // An empty range gives its lower bound.
  EXPECT_EQ(random.Integer(5, 5), 5);
}

}  // namespace
}  // namespace engine
