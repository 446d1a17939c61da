#pragma once

#include <cstdint>

#include "engine/core/geometry.h"

// The three ways to say where somebody looks; degrees, and a type for each. All that the servers
// send and get is a heading, all that faces something in here a yaw. A body's root turns by
// neither: its model looks along -z.
namespace world {

struct Yaw;

// 0 is +x, growing towards +z.
struct Heading {
  float Degrees = 0;

  static Heading Of(engine::Vec3 direction);
  static Heading FromUnits(std::uint16_t units) { return {units * (360.0f / 65536)}; }
  // Of one who walks on and on in a direction.
  static Heading FromWalkUnits(std::uint16_t units) { return {units * (360.0f / 65535)}; }
  engine::Vec3 Direction() const;
  Yaw ToYaw() const;
};

// 0 is +z, growing towards +x.
struct Yaw {
  float Degrees = 0;

  static Yaw Of(engine::Vec3 direction);
  engine::Vec3 Direction() const;
  Heading ToHeading() const { return {90 - Degrees}; }
};

inline Yaw Heading::ToYaw() const {
  return {90 - Degrees};
}

// As it is sent; any number of turns.
std::uint16_t HeadingUnits(Heading heading);

// What a body's root takes.
engine::Quat RootRotation(Yaw yaw);
inline engine::Quat HeadingToRotation(Heading heading) {
  return RootRotation(heading.ToYaw());
}

}  // namespace world
