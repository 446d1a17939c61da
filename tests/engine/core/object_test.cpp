/*
 * Checks how an object's place, turn and scale follow from its parent's, and how it turns towards
 * a point. A parent at x = 5, turned by 90 degrees and scaled by 2, gives results that can be
 * worked out by hand.
 */
#include "engine/core/object.h"

#include <gtest/gtest.h>

#include "engine/core/engine.h"
#include "engine/core/scene.h"

namespace engine {
namespace {

// Left-handed: x right, y up, z forward; a positive pitch looks down, a yaw of 90 degrees along +x.
void ExpectNear(Vec3 actual, Vec3 expected) {
  for (int i = 0; i < 3; ++i) EXPECT_NEAR(actual[i], expected[i], 1e-4) << "axis " << i;
}

class ObjectTest : public testing::Test {
 protected:
  Engine engine{{.Screen = ScreenKind::None}};
  Object& parent = engine.Objects().Create("parent");
  Object& child = engine.Objects().Create("child", &parent);
};

TEST_F(ObjectTest, StandsAndTurnsWithItsParent) {
  child.SetLocalPosition({0, 0, 10});
  ExpectNear(child.Position(), {0, 0, 10});
  parent.SetPosition({5, 0, 0});
  parent.SetRotation(glm::angleAxis(glm::radians(90.0f), Vec3(0, 1, 0)));
  parent.SetLocalScale(Vec3(2));
  // The child's 10 forward become 20 along +x, added to the parent's 5.
  ExpectNear(child.Position(), {25, 0, 0});
  ExpectNear(child.Forward(), {1, 0, 0});
  ExpectNear(child.Right(), {0, 0, -1});
  // The point lies 2 along z from the child; that is -2 along its right, halved by the scale.
  ExpectNear(child.WorldToLocal() * Vec4(25, 0, 2, 1), {-1, 0, 0});
  child.SetPosition({1, 2, 3});
  ExpectNear(child.Position(), {1, 2, 3});
}

TEST_F(ObjectTest, KeepsItsPoseOrItsValuesUnderAnotherParent) {
  parent.SetPosition({5, 0, 0});
  parent.SetRotation(glm::angleAxis(glm::radians(90.0f), Vec3(0, 1, 0)));
  parent.SetLocalScale(Vec3(2));
  child.SetLocalPosition({0, 0, 10});
  child.SetParent(nullptr);
  ExpectNear(child.Position(), {25, 0, 0});
  ExpectNear(child.Forward(), {1, 0, 0});
  ExpectNear(child.LocalScale(), {2, 2, 2});
  child.SetParent(&parent, Object::Keep::LocalValues);
  ExpectNear(child.LocalPosition(), {25, 0, 0});
  // The old world position now counts as local: 25 to the right, doubled, is 50 along -z.
  ExpectNear(child.Position(), {5, 0, -50});
}

TEST_F(ObjectTest, LooksAtAPoint) {
  child.SetPosition({1, 1, 1});
  // The third and fourth points lie straight below and above, where looking direction and world up
  // are parallel and give no right side.
  const Vec3 points[] = {{11, 1, 1}, {1, 1, -9}, {1, -9, 1}, {1, 11, 1}, {4, 5, 6}};
  for (const Vec3 point : points) {
    child.LookAt(point);
    ExpectNear(child.Forward(), glm::normalize(point - child.Position()));
    EXPECT_GE(child.Up().y, -1e-4);
    ExpectNear(glm::cross(child.Up(), child.Forward()), child.Right());
  }
}

}  // namespace
}  // namespace engine
