#pragma once

#include <algorithm>
#include <cmath>

#include "engine/core/geometry.h"

// Angles are degrees; rotations turn +z to where something looks.
namespace engine {

// Looks along `direction`, with `up` as upright as that allows. Any length; none for a zero one.
Quat LookRotation(Vec3 direction, Vec3 up = {0, 1, 0});
// The shortest turn from one direction to the other.
Quat FromToRotation(Vec3 from, Vec3 to);
Quat Slerp(Quat from, Quat to, float part);  // the short way; `part` is kept in 0 to 1

float MoveToward(float from, float to, float step);
Vec3 MoveToward(Vec3 from, Vec3 to, float step);
float MoveTowardAngle(float from, float to, float step);  // the short way round
Quat MoveToward(Quat from, Quat to, float degrees);

// What leads from one angle to the other: above -180, at most 180.
float AngleBetween(float from, float to);
float AngleBetween(Quat from, Quat to);  // 0 to 180
inline float WrapAngle(float degrees) {  // 0 up to but not 360
  const float wrapped = degrees - std::floor(degrees / 360) * 360;
  return wrapped < 360 ? wrapped : 0;
}

inline float Clamp01(float value) {
  return std::clamp(value, 0.0f, 1.0f);
}
inline float Lerp(float from, float to, float part) {
  return from + (to - from) * Clamp01(part);
}
// From one value to the other, starting and ending gently.
inline float SmoothStep(float from, float to, float part) {
  part = Clamp01(part);
  return from + (to - from) * part * part * (3 - 2 * part);
}
// The curve through `b` (part 0) and `c` (part 1), whose neighbours are `a` and `d`.
Vec3 CatmullRom(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float part);

// Equal but for the last digits that a float keeps.
inline bool NearlyEqual(float a, float b) {
  return std::fabs(a - b) <= std::max(1e-6f * std::max(std::fabs(a), std::fabs(b)), 1e-6f);
}

}  // namespace engine
