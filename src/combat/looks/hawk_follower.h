#pragma once

#include <functional>
#include <memory>

#include "engine/core/geometry.h"

namespace world {
class BodyModel;
struct Figure;
}  // namespace world

namespace combat {

// A hawk that sits above its owner's head, flies to whomever it is sent to, strikes, circles there
// for a moment and comes home. Whoever owns it steps it once a frame.
class HawkFollower {
 public:
  HawkFollower(std::unique_ptr<world::BodyModel> body, const world::Figure& owner);
  ~HawkFollower();

  // `target` answers null once he is dead or gone: then it turns back. `strikes` is called when the
  // blow lands. One that is still on its way lands at once.
  using Target = std::function<const world::Figure*()>;
  void SendHawkTo(Target target, std::function<void()> strikes);
  void LandBlow();  // that is on its way

  void Step(const world::Figure& owner, double now, float seconds);
  world::BodyModel& Body() const { return *body_; }

 private:
  enum class State { Perches, Flies, Strikes, Hovers, Returns };
  void Turn(State state);
  bool MoveToward(engine::Vec3 point, float seconds);  // whether it is there
  void Face(engine::Vec3 direction, float seconds);
  void FaceYaw(float degrees, float seconds);
  void Put(engine::Vec3 point);

  std::unique_ptr<world::BodyModel> body_;
  Target target_;
  std::function<void()> strikes_;
  State state_ = State::Perches;
  double now_ = 0, strikeSince_ = 0;
  float hovers_ = 0;  // seconds that are left of it
  float yaw_ = 0;
};

}  // namespace combat
