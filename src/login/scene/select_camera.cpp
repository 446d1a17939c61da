/*
 * Works out the camera's pose before the characters by blending from the last pose it left to the
 * one now wanted. Each change of target restarts the glide from now_, so even a change midway has
 * no jump.
 */
#include "login/scene/select_camera.h"

#include <algorithm>

#include "engine/platform/maths.h"

namespace login {
namespace {

constexpr engine::Vec3 FarFocus{60, -15, 700}, NearFocus{60, -15, 660};
constexpr float Pitch = 0.1f, Yaw = 3;

}  // namespace

CameraPose SelectCamera::Overview() const {
  const engine::Vec3 focus = glm::mix(FarFocus, NearFocus, engine::SmoothStep(0, 1, overview_));
  return OrbitPose(origin_ + focus, Pitch, Yaw, ways_.Distance);
}

void SelectCamera::Begin(engine::Vec3 origin, const Ways& ways) {
  origin_ = origin;
  ways_ = ways;
  overview_ = 0;
  glide_ = 1;
  target_ = -1;
  from_ = now_ = Overview();
}

void SelectCamera::TakeOver(const CameraPose& from) {
  from_ = now_ = from;
  glide_ = 0;
}

CameraPose SelectCamera::Step(const std::optional<Chosen>& chosen, float seconds) {
  // Runs on while someone is chosen, so the view of all may be closer afterwards.
  if (ways_.OverviewTime > 0) overview_ = std::min(1.0f, overview_ + seconds / ways_.OverviewTime);
  const int index = chosen ? chosen->Index : -1;
  if (index != target_) {
    target_ = index;
    from_ = now_;
    glide_ = 0;
  }
  glide_ = std::min(1.0f, glide_ + seconds / GlideTime);
  // Without a choice the goal itself still moves with overview_.
  return now_ = Blend(from_, chosen ? chosen->From : Overview(), engine::SmoothStep(0, 1, glide_));
}

}  // namespace login
