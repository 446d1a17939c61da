#include "world/player/orbit_camera.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

using world::OrbitCamera;

TEST(OrbitCameraTest, GoesAlongAsThePlayerWants) {
  const struct {
    const char* what;
    int mode;
    bool walks;
    float yaw, pitch;
  } cases[] = {{"free", OrbitCamera::Free, true, 170, 10},
               {"behind a walker, the short way round", OrbitCamera::ThirdPerson, true, 240, 10},
               {"not behind one who stands", OrbitCamera::ThirdPerson, false, 170, 10},
               {"from above", OrbitCamera::QuarterView, true, 170, 45}};
  for (const auto& test : cases) {
    OrbitCamera camera;
    camera.Yaw = 170;
    camera.Pitch = 10;
    for (int frame = 0; frame < 300; ++frame) camera.Follow(test.mode, 240, test.walks, 1.0f / 30);
    EXPECT_NEAR(camera.Yaw, test.yaw, 0.5f) << test.what;
    EXPECT_NEAR(camera.Pitch, test.pitch, 0.01f) << test.what;
  }
}

}  // namespace
}  // namespace tests
