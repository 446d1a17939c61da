/*
 * Checks the rotation, angle, curve and comparison helpers against answers worked out by hand.
 * Rotations are judged by where they send vectors, because a quaternion and its negative are the
 * same rotation and their parts can't be compared directly.
 */
#include "engine/platform/maths.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

void ExpectNear(Vec3 got, Vec3 wanted) {
  for (int i = 0; i < 3; ++i) EXPECT_NEAR(got[i], wanted[i], 1e-4f) << "part " << i;
}

TEST(Maths, LookRotationPutsForwardAndUp) {
  const Quat east = LookRotation({5, 0, 0});
  ExpectNear(east * Vec3(0, 0, 1), {1, 0, 0});
  ExpectNear(east * Vec3(1, 0, 0), {0, 0, -1});
  ExpectNear(east * Vec3(0, 1, 0), {0, 1, 0});
  // Squares of 1e-20 and 1e20 leave the range of a float, so plain normalising would fail here.
  // Straight up and down are also parallel to the usual up vector.
  for (const Vec3 way : {Vec3(0, 1, 0), Vec3(0, -1e-20f, 0), Vec3(1e20f, 1, 3)})
    ExpectNear(LookRotation(way) * Vec3(0, 0, 1),
               way.x > 1 ? Vec3(1, 0, 0) : way / std::fabs(way.y));
  ExpectNear(LookRotation({0, 0, 0}) * Vec3(1, 2, 3), {1, 2, 3});
}

TEST(Maths, FromToRotation) {
  const Vec3 from(1, 2, 3);
  // The last target is opposite to from, where the cross product is zero and gives no axis to turn
  // about.
  for (const Vec3 to : {Vec3(3, -1, 0), Vec3(1, 2, 3), Vec3(-1, -2, -3)}) {
    const Vec3 turned = FromToRotation(from, to) * from;
    ExpectNear(turned, to * (glm::length(from) / glm::length(to)));
  }
}

TEST(Maths, AnglesGoTheShortWay) {
  EXPECT_FLOAT_EQ(AngleBetween(350, 10), 20);
  // A difference of exactly half a turn comes out as +180, not -180.
  EXPECT_FLOAT_EQ(AngleBetween(10, -170), 180);
  EXPECT_FLOAT_EQ(AngleBetween(0, 190), -170);
  // The result isn't wrapped: 350 + 15 = 365. With 25 the step covers the 20 degrees left, and the
  // target itself comes back.
  EXPECT_FLOAT_EQ(MoveTowardAngle(350, 10, 15), 365);
  EXPECT_FLOAT_EQ(MoveTowardAngle(350, 10, 25), 10);
  // Adding 360 to so small a negative number rounds to 360 in a float, which must still end up as
  // 0.
  EXPECT_EQ(WrapAngle(-1e-9f), 0);
  const Quat a = LookRotation({0, 0, 1}), b = LookRotation({1, 0, 0});
  EXPECT_NEAR(AngleBetween(a, -b), 90, 1e-3);
  ExpectNear(MoveToward(a, -b, 45) * Vec3(0, 0, 1), {std::sqrt(0.5f), 0, std::sqrt(0.5f)});
}

TEST(Maths, Curves) {
  ExpectNear(CatmullRom({-1, 0, 0}, {0, 0, 0}, {1, 0, 0}, {2, 0, 0}, 0.25f), {0.25f, 0, 0});
  ExpectNear(CatmullRom({9, 9, 9}, {1, 2, 3}, {4, 5, 6}, {7, 7, 7}, 1), {4, 5, 6});
  // 0.25 * 0.25 * (3 - 2 * 0.25) = 0.15625 of the way from 10 to 20.
  EXPECT_FLOAT_EQ(SmoothStep(10, 20, 0.25f), 11.5625f);
  ExpectNear(MoveToward(Vec3(0), Vec3(3, 4, 0), 2.5f), {1.5f, 2, 0});
  // The tolerance grows with the values: 0.5 is little beside a million, while 0.0001 is too much
  // beside 1.
  EXPECT_TRUE(NearlyEqual(1e6f, 1e6f + 0.5f));
  EXPECT_FALSE(NearlyEqual(1, 1.0001f));
}

}  // namespace
}  // namespace engine
