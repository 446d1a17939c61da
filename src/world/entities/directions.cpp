/*
 * Converts between directions on the ground, the two kinds of angle, the units sent and a root's
 * rotation; the height of a direction is ignored.
 */
#include "world/entities/directions.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/platform/maths.h"

namespace world {

Heading Heading::Of(engine::Vec3 direction) {
  return {glm::degrees(std::atan2(direction.z, direction.x))};
}

engine::Vec3 Heading::Direction() const {
  const float angle = glm::radians(Degrees);
  return {std::cos(angle), 0, std::sin(angle)};
}

Yaw Yaw::Of(engine::Vec3 direction) {
  return {glm::degrees(std::atan2(direction.x, direction.z))};
}

engine::Vec3 Yaw::Direction() const {
  const float angle = glm::radians(Degrees);
  return {std::sin(angle), 0, std::cos(angle)};
}

std::uint16_t HeadingUnits(Heading heading) {
  // Floor brings negative angles into range too: -90 becomes 270 and is sent as 49151. Should
  // rounding give 360 itself, 65535 still fits 16 bits.
  const double degrees = heading.Degrees - std::floor(heading.Degrees / 360.0) * 360;
  return static_cast<std::uint16_t>(std::nearbyint(degrees * 65535 / 360));
}

engine::Quat RootRotation(Yaw yaw) {
  // The half turn makes up for a model that looks along -z, while a yaw of 0 is +z.
  return glm::angleAxis(glm::radians(engine::WrapAngle(yaw.Degrees + 180)), engine::Vec3(0, 1, 0));
}

}  // namespace world
