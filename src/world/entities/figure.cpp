/*
 * Carries out what happens to any figure: wearing a body, acting, sliding, turning, dying and
 * reviving. SlideOn and TurnBy each do one frame's share towards a goal set earlier, and Posture
 * is told of actions, falls and death. Death ends slide, tracking and turning alike.
 */
#include "world/entities/figure.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/platform/maths.h"

namespace world {

using engine::Vec3;

double Figure::Now() const {
  return time_.Time();
}

void Figure::Wear(std::unique_ptr<BodyModel> body) {
  // Comes before the old body is destroyed below, so that Posture isn't left with a pointer to it.
  Posture.Use(body.get());
  Body = std::move(body);
}

void Figure::FaceYaw(Yaw yaw) {
  Facing = yaw;
  PendingYaw.reset();
}

void Figure::Act(const TimedAction& action) {
  if (Dead || Held) return;
  BreakWalk();
  Posture.Act(action);
}

void Figure::EndAction() {
  tracked_ = nullptr;
  Posture.EndAction();
}

void Figure::FallFor(double seconds) {
  BreakWalk();
  EndAction();
  Posture.FallFor(seconds);
}

void Figure::SlideTo(Vec3 point, double seconds, std::function<void()> arrived) {
  StandStill();
  slide_ = {Position, point, Now(), seconds, std::move(arrived)};
}

bool Figure::SlideOn() {
  if (!slide_) return false;
  const double part = slide_->Seconds > 0 ? (Now() - slide_->Start) / slide_->Seconds : 1;
  Position = glm::mix(slide_->From, slide_->To, std::clamp(part, 0.0, 1.0));
  if (part < 1) return true;
  // Taken out first, so that Arrived may start another slide without its being wiped.
  const auto slide = std::exchange(slide_, std::nullopt);
  TeleportTo(slide->To);
  if (slide->Arrived) slide->Arrived();
  return true;
}

void Figure::TurnBy(float degrees) {
  if (Held) return;
  if (const auto point = tracked_ && !Dead ? tracked_() : std::nullopt) {
    const Vec3 way = *point - Position;
    // Straight above or below there is no direction to face, so an earlier goal stays.
    if (std::hypot(way.x, way.z) > 0.001f) PendingYaw = Yaw::Of(way);
  }
  if (!PendingYaw) return;
  Facing.Degrees = engine::MoveTowardAngle(Facing.Degrees, PendingYaw->Degrees, degrees);
  if (std::fabs(engine::AngleBetween(Facing.Degrees, PendingYaw->Degrees)) < 0.01f)
    PendingYaw.reset();
}

void Figure::Die(bool lying, bool instant) {
  if (std::exchange(Dead, true)) return;
  Spawn.LifeState = DeadState;
  StandStill();
  // Arrived isn't called for a slide cut short by death.
  slide_.reset();
  tracked_ = nullptr;
  PendingYaw.reset();
  Posture.Die(lying, instant);
}

void Figure::Revive() {
  if (!std::exchange(Dead, false)) return;
  Spawn.LifeState = 1;
  Posture.Revive();
}

}  // namespace world
