/*
 * Works out standing places on the character stage, along one line or in two long rows, and camera
 * poses that look at a point from a distance. IdolPath picks a focus and angles between fixed
 * corners and leaves the pose to OrbitPose. Nothing here keeps state.
 */
#include "login/scene/stage_layout.h"

#include <algorithm>
#include <array>

#include "engine/platform/maths.h"

namespace login {
namespace {

using engine::Vec3;

constexpr Vec3 RowA{95, StageFloor, 654}, RowB{29, StageFloor, 644};
constexpr std::size_t LongRow = 7;

struct PathPoint {
  Vec3 Focus;
  float Pitch, Yaw;
};
constexpr std::array<PathPoint, 4> IdolCorners = {{
    {{60, -15, 660}, 0.1f, 3},
    {{100, 0, 625}, -0.1f, 2.2f},
    {{150, -10, 642}, -0.01f, 1.8f},
    {{165.2f, -33.9f, 640.3f}, 0.62f, 2.53f},
}};

}  // namespace

Vec3 StageCentre() {
  return (RowA + RowB) / 2.0f;
}

void ComputeSelectSlots(std::size_t count, bool wide, std::vector<StageSlot>& slots) {
  slots.clear();
  for (std::size_t i = 0; i < count; ++i) {
    if (wide) {
      const float x = 108 - static_cast<float>(i % LongRow) * 16;
      // From index 14 on, places of the second row are given out again: 14 stands where 7 does.
      slots.push_back({{x, StageFloor, i < LongRow ? 656 : 638}, 3.25f});
      continue;
    }
    // With six characters, i = 4 gives 6 - 4 / 4 * 4 = 2 in its row, so those two stand at 1/3 and
    // 2/3 of the line, where a full row uses 1/5 to 4/5.
    const std::size_t inRow = std::min(SlotsInSight, count - i / SlotsInSight * SlotsInSight);
    const float part = static_cast<float>(i % SlotsInSight + 1) / static_cast<float>(inRow + 1);
    slots.push_back({glm::mix(RowA, RowB, part), engine::Lerp(3.2f, 3.35f, part)});
  }
}

engine::Quat ViewRotation(float pitch, float yaw) {
  return glm::angleAxis(yaw, Vec3(0, 1, 0)) * glm::angleAxis(pitch, Vec3(1, 0, 0));
}

CameraPose OrbitPose(Vec3 focus, float pitch, float yaw, float distance) {
  const engine::Quat rotation = ViewRotation(pitch, yaw);
  return {focus - rotation * Vec3(0, 0, distance), rotation};
}

CameraPose Blend(const CameraPose& from, const CameraPose& to, float part) {
  return {glm::mix(from.Position, to.Position, part),
          engine::Slerp(from.Rotation, to.Rotation, part)};
}

CameraPose IdolPath(float progress, float distance) {
  constexpr int Last = static_cast<int>(IdolCorners.size()) - 1;
  const float way = engine::Clamp01(progress) * Last;
  // Progress 1 gives way = 3, which is held in the last stretch as at = 2 with part = 1, so that
  // at + 1 is still a corner.
  const int at = std::min(static_cast<int>(way), Last - 1);
  const auto point = [&](int i) {
    return IdolCorners[static_cast<std::size_t>(std::clamp(i, 0, Last))];
  };
  const float part = way - static_cast<float>(at);
  const Vec3 focus = engine::CatmullRom(point(at - 1).Focus, point(at).Focus, point(at + 1).Focus,
                                        point(at + 2).Focus, part);
  return OrbitPose(focus, engine::Lerp(point(at).Pitch, point(at + 1).Pitch, part),
                   engine::Lerp(point(at).Yaw, point(at + 1).Yaw, part), distance);
}

}  // namespace login
