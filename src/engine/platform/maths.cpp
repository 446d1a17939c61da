/*
 * Computes rotations, limited steps and a curve for vectors, quaternions and angles in degrees.
 * Directions for rotations pass through `Normalized`, which gives zero for a zero or infinite one,
 * and the rotation is then no turn at all. The `MoveToward` functions go at most one step and land
 * exactly on the goal when it is within reach, so repeated calls do not swing around it.
 */
#include "engine/platform/maths.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace engine {
namespace {

constexpr float Tiny = 1e-6f;

// Some direction square to this one, which has length 1.
Vec3 SquareTo(Vec3 direction) {
  // An axis too near to the direction would give a cross product near zero; with x at 0.8 or more,
  // y is at most about 0.6.
  const Vec3 other = std::fabs(direction.x) < 0.8f ? Vec3(1, 0, 0) : Vec3(0, 1, 0);
  return glm::normalize(glm::cross(direction, other));
}

Vec3 Normalized(Vec3 value) {
  // Scaled first: squares of tiny and huge values leave the range of a float.
  const float greatest = std::max({std::fabs(value.x), std::fabs(value.y), std::fabs(value.z)});
  if (!(greatest > 0) || !std::isfinite(greatest)) return Vec3(0);
  return glm::normalize(value / greatest);
}

}  // namespace

Quat LookRotation(Vec3 direction, Vec3 up) {
  const Vec3 forward = Normalized(direction);
  if (forward == Vec3(0)) return {1, 0, 0, 0};
  // The matrix below takes right, up and forward as its x, y and z columns. A zero `up` gives no
  // right either and ends in the same branch as a parallel one.
  Vec3 right = glm::cross(Normalized(up), forward);
  if (glm::dot(right, right) < Tiny * Tiny) {
    // Straight along `up`: a turn about x alone keeps the yaw at 0.
    right = std::fabs(forward.x) < 0.9f ? glm::cross(glm::cross(forward, Vec3(1, 0, 0)), forward)
                                        : SquareTo(forward);
  }
  right = glm::normalize(right);
  return glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward));
}

Quat FromToRotation(Vec3 from, Vec3 to) {
  const Vec3 a = Normalized(from), b = Normalized(to);
  if (a == Vec3(0) || b == Vec3(0)) return {1, 0, 0, 0};
  const float cosine = glm::dot(a, b);
  // Opposite directions leave no axis, and the quaternion below would be near zero, so this is a
  // half turn about some square axis.
  if (cosine < -1 + Tiny) {
    const Vec3 axis = SquareTo(a);
    return {0, axis.x, axis.y, axis.z};
  }
  const Vec3 axis = glm::cross(a, b);
  // Normalizing halves the angle: for 90 degrees about z, (1, 0, 0, 1) becomes about (0.707, 0, 0,
  // 0.707), w first.
  return glm::normalize(Quat(1 + cosine, axis.x, axis.y, axis.z));
}

Quat Slerp(Quat from, Quat to, float part) {
  return glm::normalize(glm::slerp(from, to, Clamp01(part)));
}

float MoveToward(float from, float to, float step) {
  return std::fabs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

Vec3 MoveToward(Vec3 from, Vec3 to, float step) {
  const Vec3 way = to - from;
  const float length = glm::length(way);
  return length <= step || length == 0 ? to : from + way * (step / length);
}

float MoveTowardAngle(float from, float to, float step) {
  const float way = AngleBetween(from, to);
  // The sum is not wrapped: 350 with a way of 20 and a step of 15 gives 365.
  return std::fabs(way) <= step ? to : from + std::copysign(step, way);
}

Quat MoveToward(Quat from, Quat to, float degrees) {
  const float way = AngleBetween(from, to);
  // 40 degrees apart with 10 allowed makes a part of 0.25.
  return way <= degrees || way == 0 ? to : Slerp(from, to, degrees / way);
}

float AngleBetween(float from, float to) {
  const float way = WrapAngle(to - from);
  // A wrapped 340 becomes -20, the shorter way round.
  return way > 180 ? way - 360 : way;
}

float AngleBetween(Quat from, Quat to) {
  // The sine half is exact where the cosine has lost its last digits.
  const Quat turn = glm::conjugate(from) * to;
  const float sine = glm::length(Vec3(turn.x, turn.y, turn.z));
  // A quaternion and its negative are the same turn; `fabs` takes the shorter way, so the result
  // lies between 0 and 180.
  return glm::degrees(2 * std::atan2(sine, std::fabs(turn.w)));
}

Vec3 CatmullRom(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float part) {
  // The curve passes through `b` at 0 and `c` at 1; `a` and `d` only shape the bend.
  const float square = part * part, cube = square * part;
  return 0.5f * (2.0f * b + (c - a) * part + (2.0f * a - 5.0f * b + 4.0f * c - d) * square +
                 (3.0f * (b - c) + d - a) * cube);
}

}  // namespace engine
