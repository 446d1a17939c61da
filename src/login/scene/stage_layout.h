#pragma once

#include <cstddef>
#include <vector>

#include "engine/core/geometry.h"
#include "world/terrain/region_place.h"

// Where everything on the stage of the characters stands, in units from the corner of its region.
// Angles are radians.
namespace login {

inline constexpr world::RegionPlace StageRegion{81, 105};
inline constexpr world::RegionPlace CreationRegion{168, 98};
inline constexpr float StageFloor = -27.6f;

struct StageSlot {
  engine::Vec3 Position{0};
  float Yaw = 0;
};
// One for each character: rows of four, all at the same places, or two long rows.
void ComputeSelectSlots(std::size_t count, bool wide, std::vector<StageSlot>& slots);
inline constexpr std::size_t SlotsInSight = 4;  // unless the stage is wide
engine::Vec3 StageCentre();

struct CameraPose {
  engine::Vec3 Position{0};
  engine::Quat Rotation{1, 0, 0, 0};
};
engine::Quat ViewRotation(float pitch, float yaw);
// Looks at `focus` from so far away.
CameraPose OrbitPose(engine::Vec3 focus, float pitch, float yaw, float distance);
CameraPose Blend(const CameraPose& from, const CameraPose& to, float part);

// From the characters (0) to the idols (1).
CameraPose IdolPath(float progress, float distance);

}  // namespace login
