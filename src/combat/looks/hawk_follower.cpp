/*
 * Moves a bird's body through a cycle of states: it perches over its owner, flies to a target,
 * strikes, hovers and returns. SendHawkTo starts the cycle at any time, and Step advances it and
 * changes state through Turn, which also picks the clip. The blow is a callback in strikes_ that
 * LandBlow runs at most once; it is dropped if the target vanishes first.
 */
#include "combat/looks/hawk_follower.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/platform/maths.h"
#include "world/body/body_model.h"
#include "world/entities/figure.h"

namespace combat {

using engine::Vec3;
using world::ClipId;
using world::Figure;

namespace {

constexpr float Above = 20;  // of a body of natural size

float SizeOf(const Figure& figure) {
  return figure.Body ? figure.Body->Root().Scale().y : 1;
}
// Grows with the owner: at size 1 it is 21 above his feet, at size 2 it is 41.
Vec3 HomeOf(const Figure& owner) {
  return owner.Position + Vec3(0, Above * SizeOf(owner) + 1, 0);
}
// A little before him, and higher than he is.
Vec3 ApproachTo(const Figure& target, Vec3 from) {
  constexpr float Beside = 10, Higher = 9;
  Vec3 way = from - target.Position;
  way.y = 0;
  const float length = glm::length(way);
  // The point lies 10 from the target on the side that `from` is on, so a bird that hovers keeps
  // its side as the target moves. Straight above him there is no side, and it stays over the
  // middle.
  const Vec3 aside = length > 0.001f ? way / length * Beside : Vec3(0);
  return target.Position + aside + Vec3(0, Above * SizeOf(target) + Higher, 0);
}

}  // namespace

HawkFollower::HawkFollower(std::unique_ptr<world::BodyModel> body, const Figure& owner)
    : body_(std::move(body)), yaw_(owner.Facing.Degrees) {
  Put(HomeOf(owner));
  body_->PlayClip(ClipId::Stand);
}
// Defined here, where BodyModel is complete; the header only declares it, and unique_ptr couldn't
// delete it there.
HawkFollower::~HawkFollower() = default;

void HawkFollower::SendHawkTo(Target target, std::function<void()> strikes) {
  constexpr float Hovers = 5;
  // Must come before strikes_ is replaced, or the earlier blow would be lost.
  LandBlow();
  target_ = std::move(target);
  strikes_ = std::move(strikes);
  hovers_ = Hovers;
  Turn(State::Flies);
}

void HawkFollower::LandBlow() {
  // Emptied before the call, so a callback that leads back here doesn't strike twice.
  if (const auto strikes = std::exchange(strikes_, nullptr)) strikes();
}

void HawkFollower::Turn(State state) {
  state_ = state;
  const bool flies = state == State::Flies || state == State::Returns;
  body_->PlayClip(flies ? ClipId::Walk : state == State::Strikes ? ClipId::Attack : ClipId::Stand);
  if (state == State::Strikes) strikeSince_ = now_;
}

void HawkFollower::Put(Vec3 point) {
  body_->Root().SetPosition(point);
}

void HawkFollower::FaceYaw(float degrees, float seconds) {
  constexpr float TurnSpeed = 286.4789f;
  // A turn of 180 degrees takes about 0.63 seconds at this speed.
  yaw_ = engine::MoveTowardAngle(yaw_, degrees, TurnSpeed * seconds);
  body_->Root().SetRotation(world::RootRotation(world::Yaw{yaw_}));
}

void HawkFollower::Face(Vec3 direction, float seconds) {
  if (std::hypot(direction.x, direction.z) > 0.001f)
    FaceYaw(world::Yaw::Of(direction).Degrees, seconds);
}

bool HawkFollower::MoveToward(Vec3 point, float seconds) {
  constexpr float Speed = 100, Farthest = 500;
  const Vec3 way = point - body_->Root().Position();
  const float left = glm::length(way), step = Speed * seconds;
  // Too far away, it jumps there and counts as arrived. The second test also catches a distance of
  // 0, which would otherwise be divided by below.
  if (left > Farthest || step >= left) {
    Put(point);
    return true;
  }
  Face(way, seconds);
  Put(body_->Root().Position() + way * (step / left));
  return false;
}

void HawkFollower::Step(const Figure& owner, double now, float seconds) {
  constexpr double LongestStrike = 3;
  // Stored before any Turn, which takes it as the start of the strike.
  now_ = now;
  const bool away = state_ != State::Perches && state_ != State::Returns;
  // Asked anew in each step, so no pointer to a figure is kept. While it perches or returns it
  // isn't asked, as target_ is still empty before the first flight.
  const Figure* const target = away ? target_() : nullptr;
  if (away && !target) {
    strikes_ = nullptr;  // there is nobody whom it could strike
    Turn(State::Returns);
  }
  // Reads the state after the turn above, so the target is not null where Flies and Hovers use it.
  switch (state_) {
    case State::Perches:
      Put(HomeOf(owner));
      return FaceYaw(owner.Facing.Degrees, seconds);
    case State::Flies:
      if (MoveToward(ApproachTo(*target, body_->Root().Position()), seconds)) Turn(State::Strikes);
      return;
    case State::Strikes: {
      const double length = body_->ClipLength(ClipId::Attack, ClipId::Attack);
      const bool ended = now >= strikeSince_ + length;
      // The blow lands as the attack clip runs out, not as the bird arrives.
      if (ended) LandBlow();
      if (ended || now > strikeSince_ + LongestStrike) Turn(State::Hovers);
      return;
    }
    case State::Hovers:
      Put(ApproachTo(*target, body_->Root().Position()));
      Face(target->Position - body_->Root().Position(), seconds);
      hovers_ -= seconds;
      if (hovers_ <= 0) Turn(State::Returns);
      return;
    case State::Returns:
      if (MoveToward(HomeOf(owner), seconds)) Turn(State::Perches);
      return;
  }
}

}  // namespace combat
