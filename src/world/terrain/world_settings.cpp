/*
 * Parses the camera pose of the viewer and turns it into a place on the map.
 */
#include "world/terrain/world_settings.h"

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace world {

void PoseSettings::Read(std::string_view text) {
  const auto parts = engine::Split(text, ',');
  std::array<float, 8> pose;
  if (parts.size() != pose.size()) return;
  for (std::size_t i = 0; i < pose.size(); ++i) {
    const auto number = engine::ParseNumber(parts[i]);
    if (!number) return;
    pose[i] = static_cast<float>(*number);
  }
  Pose = pose;
}

// Pose must be set. Region (136, 92) with local x 960 and z 0 gives (288, 0).
engine::Vec2 PoseSettings::MapPosition() const {
  const auto& pose = *Pose;
  return {(pose[0] - 135) * 192 + pose[2] / 10, (pose[1] - 92) * 192 + pose[4] / 10};
}

}  // namespace world
