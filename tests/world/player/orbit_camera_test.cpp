/*
 * Runs the camera's Follow for 300 frames of a thirtieth of a second in each case and checks where
 * yaw and pitch settle.
 */
#include "world/player/orbit_camera.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

using world::OrbitCamera;

TEST(OrbitCameraTest, GoesAlongAsThePlayerWants) {
  const struct {
    const char* What;
    int Mode;
    bool Walks;
    float Yaw, Pitch;
  } cases[] = {{"free", OrbitCamera::Free, true, 170, 10},
               {"behind a walker, the short way round", OrbitCamera::ThirdPerson, true, 240, 10},
               {"not behind one who stands", OrbitCamera::ThirdPerson, false, 170, 10},
               {"from above", OrbitCamera::QuarterView, true, 170, 45}};
  for (const auto& test : cases) {
    OrbitCamera camera;
    camera.Yaw = 170;
    camera.Pitch = 10;
    // Ten seconds with a heading of 240: from 170 the short way is 70 degrees up, the other 290
    // down.
    for (int frame = 0; frame < 300; ++frame) camera.Follow(test.Mode, 240, test.Walks, 1.0f / 30);
    EXPECT_NEAR(camera.Yaw, test.Yaw, 0.5f) << test.What;
    EXPECT_NEAR(camera.Pitch, test.Pitch, 0.01f) << test.What;
  }
}

}  // namespace
}  // namespace tests
