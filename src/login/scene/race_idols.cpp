/*
 * Sets up the idol models and works out the camera's way to them and back. ShowRaceIdols and
 * HideRaceIdols only set the direction; Step moves progress_ between 0 and 1 and turns it into a
 * pose, which the caller applies. A progress_ of -1 means that the camera belongs to someone else.
 */
#include "login/scene/race_idols.h"

#include <algorithm>

#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"

namespace login {
namespace {

using engine::Vec3;

struct Idol {
  const char* Path;
  Vec3 Position;
  float Yaw;
};
// Places are within the stage's region. The order is the numbering that ScreenPoint uses.
constexpr Idol Idols[] = {
    {"res/interface/interface_idol_china.bsr", {156.2f, -20, 651.6f}, 3.03f},
    {"res/interface/interface_idol_europe.bsr", {157, -20, 654.4f}, 3.31f},
    {"res/interface/interface_lizard.bsr", {155.6f, -20, 651.6f}, 3},
    {"res/interface/box.bsr", {155, -20, 652}, 3},
};
// With a MoveTime of 5 that is the first second.
constexpr float Leaving = 0.2f;  // of the way: until then the camera comes from where it was

}  // namespace

void RaceIdols::ShowRaceIdols(Vec3 origin, float yawSign, const CameraPose& from) {
  for (const Idol& idol : Idols) {
    // Models already there are kept. One that failed leaves an empty entry, so the numbers still
    // match and it isn't tried again until RemoveRaceIdols.
    if (idols_.size() == std::size(Idols)) break;
    std::string error;
    auto& model = idols_.emplace_back(world::BodyModel::LoadBody(models_, idol.Path, error));
    if (!model) {
      engine::LogGame(std::string("") + idol.Path + ": " + error);
      continue;
    }
    model->Root().SetPosition(origin + idol.Position);
    model->Root().SetRotation(glm::angleAxis(yawSign * idol.Yaw, Vec3(0, 1, 0)));
  }
  from_ = from;
  progress_ = 0;
  direction_ = 1;
}

void RaceIdols::HideRaceIdols() {
  direction_ = -1;
  // From -1 this gives 0, so the next Step ends the move at once.
  progress_ = std::max(progress_, 0.0f);
}

void RaceIdols::RemoveRaceIdols() {
  idols_.clear();
  progress_ = -1;
}

CameraPose RaceIdols::Step(Vec3 origin, float distance, float seconds) {
  progress_ = engine::Clamp01(progress_ + seconds * direction_ / MoveTime);
  CameraPose pose = IdolPath(progress_, distance);
  pose.Position += origin;
  if (direction_ > 0 && progress_ < Leaving)
    pose = Blend(from_, pose, engine::SmoothStep(0, 1, progress_ / Leaving));
  // Back at the start the move is over, and IdolMoveActive turns false.
  if (progress_ <= 0) progress_ = -1;
  return pose;
}

std::optional<engine::Vec2> RaceIdols::ScreenPoint(const engine::Camera& camera,
                                                   std::size_t idol) const {
  const world::BodyModel* model = idol < idols_.size() ? idols_[idol].get() : nullptr;
  if (!model) return {};
  const engine::Bounds box = engine::ShownBounds(model->Root());
  const Vec3 point = camera.WorldToScreen(box.Empty() ? model->Root().Position() : box.Center());
  if (point.z <= 0) return {};
  // Turns a height counted from the bottom into one from the top.
  return engine::Vec2(point.x, camera.TargetSize().y - point.y);
}

}  // namespace login
