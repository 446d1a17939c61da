#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "login/scene/stage_layout.h"
#include "world/body/body_model.h"

namespace engine {
class Camera;
}

namespace login {

// The idols on their table beside the stage, and the camera's way to them and back. Owned by the
// `LoginScene`.
class RaceIdols {
 public:
  static constexpr float MoveTime = 5;  // seconds, each way

  explicit RaceIdols(world::ModelStore& models) : models_(models) {}

  // Places them once, and goes there from where the camera is.
  void ShowRaceIdols(engine::Vec3 origin, float yawSign, const CameraPose& from);
  void HideRaceIdols();
  void RemoveRaceIdols();
  bool IdolMoveActive() const { return progress_ >= 0; }  // also while the camera stays there
  bool IdolStageReached() const { return progress_ >= 1 && direction_ > 0; }

  // Where the camera is now.
  CameraPose Step(engine::Vec3 origin, float distance, float seconds);
  // The middle of one, from the upper left corner; none while it isn't before the camera. Only the
  // first one's homeland is open.
  std::optional<engine::Vec2> ScreenPoint(const engine::Camera& camera, std::size_t idol = 0) const;

 private:
  world::ModelStore& models_;
  std::vector<std::unique_ptr<world::BodyModel>> idols_;
  float progress_ = -1;  // below 0: the camera is elsewhere
  float direction_ = 1;
  CameraPose from_;
};

}  // namespace login
