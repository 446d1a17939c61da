/*
 * Checks how things and bodies lean with the ground: GroundSlopeRotation finds a rotation from
 * heights, while BodyTiltState eases towards a given normal over several steps and splits the lean
 * into shares.
 */
#include <cmath>
#include <limits>

#include "entity_tester.h"
#include "world/entities/body_tilt.h"

namespace world {
namespace {

using engine::Vec3;

// The y of the turned up vector is the cosine of its angle to the vertical.
float LeanOf(engine::Quat rotation) {
  return glm::degrees(std::acos((rotation * Vec3(0, 1, 0)).y));
}

TEST(GroundSlopeTest, AThingLiesOnTheGroundUpToThirtyFiveDegrees) {
  tests::MadeGround ground;
  EXPECT_EQ(LeanOf(GroundSlopeRotation(nullptr, {})), 0);
  EXPECT_EQ(LeanOf(GroundSlopeRotation(&ground, {})), 0);
  struct Row {
    float Slope, Lean;
  };
  // A slope of 0.3 degrees counts as level, 20 is followed exactly, and 50 and 59 stop at 35.
  for (const Row& row : {Row{0.3f, 0}, Row{20, 20}, Row{50, 35}, Row{59, 35}}) {
    const float rise = std::tan(glm::radians(row.Slope));
    ground.Height = [&](Vec3 p) { return p.x * rise; };
    const engine::Quat lies = GroundSlopeRotation(&ground, {});
    EXPECT_NEAR(LeanOf(lies), row.Lean, 0.1) << row.Slope;
    EXPECT_GE((lies * Vec3(1, 0, 0)).y, 0) << "towards the slope";
  }
  // Beyond a cliff and where nothing is loaded the other sides count.
  ground.Height = [](Vec3 p) {
    return p.z > 0 ? std::numeric_limits<float>::quiet_NaN() : p.x > 0 ? -40 : p.x * 0.2f;
  };
  // What remains is the side with x below 0, rising 0.2 per unit: atan(0.2) is 11.3 degrees.
  EXPECT_NEAR(LeanOf(GroundSlopeRotation(&ground, {})), 11.3, 0.1);
}

TEST(BodyTiltTest, FollowsTheGroundGentlyByItsShares) {
  BodyTiltState state;
  // The top byte is the share from front to back, the next one the share from side to side; 100
  // lets the full 45 degrees through.
  state.SetCreep(100u << 24 | 100u << 16);
  const Vec3 slope = glm::normalize(Vec3(0, 1, -1));  // rises to the north
  state.SetGroundNormal(slope);
  state.Step(0.1f);
  EXPECT_FLOAT_EQ(state.Pitch, 1);
  EXPECT_NE(state.Normal, slope);
  // Step tells whether anything changed: true on arriving at the normal, false once it rests
  // there.
  EXPECT_TRUE(state.Step(0.25f));
  EXPECT_EQ(state.Normal, slope);
  EXPECT_FALSE(state.Step(0.1f));

  float pitch, roll;
  const auto angles = [&](Yaw yaw) {
    const engine::Quat lean = state.Lean(RootRotation(yaw));
    PitchRoll(lean * Vec3(1, 0, 0), lean * Vec3(0, 0, 1), pitch, roll);
  };
  angles({0});  // models look along -z: up the slope is a falling +z
  EXPECT_NEAR(pitch, -45, 0.1);
  EXPECT_NEAR(roll, 0, 0.1);
  // Turned by 90 degrees, the body stands across the same slope, so pitch becomes roll.
  angles({90});
  EXPECT_NEAR(pitch, 0, 0.1);
  EXPECT_NEAR(std::fabs(roll), 45, 0.1);

  state.SetCreep(100u << 16);  // level from front to back
  state.Step(1);
  angles({0});
  EXPECT_NEAR(pitch, 0, 0.1);
}

}  // namespace
}  // namespace world
