/*
 * Turns a parent object two ways and expects a child with WorldTurn to keep its own turn in the
 * world after each frame.
 */
#include "render/effects/world_turn.h"

#include <gtest/gtest.h>

#include "engine/core/engine.h"
#include "engine/core/scene.h"

namespace render {
namespace {

TEST(WorldTurnTest, HoldsWhateverTurnsAboveIt) {
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  engine::Object& above = engine.Objects().Create("above");
  engine::Object& held = engine.Objects().Create("held", &above);
  const engine::Quat upright(engine::Vec3(0, 0.5f, 0));
  held.Add<WorldTurn>().Turn = upright;
  for (const float turn : {0.3f, 2.0f}) {
    above.SetRotation(engine::Quat(engine::Vec3(turn, turn, 0)));
    engine.StepFrame();
    // A quaternion and its negative are the same rotation, so the sign of the product is dropped.
    EXPECT_NEAR(std::abs(glm::dot(held.Rotation(), upright)), 1, 1e-5);
  }
}

}  // namespace
}  // namespace render
