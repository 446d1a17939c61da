/*
 * Turns what the server says about somebody's way into a goal, a speed and a facing, and carries
 * them out frame by frame. Orders fill Destination or PendingYaw; Step then slides, walks and
 * turns the record towards them. A walk that is broken off is parked in goesOnTo_, and Step takes
 * it up again once the posture neither acts nor lies.
 */
#include "world/entities/entity_record.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "world/entities/entity_scope.h"
#include "world/entities/entity_tuning.h"
#include "world/entities/movement_sync.h"

// How others get from place to place.
namespace world {

using namespace tuning;
using engine::Vec3;

namespace {

// Though it was told to walk.
bool Hurries(const EntityRecord& one) {
  return one.FastMover && one.Spawn.RunSpeed > 0 &&
         one.SpeedScale * one.Spawn.RunSpeed > AlwaysRunsFrom;
}

}  // namespace

Posture::Gait EntityRecord::GaitNow() const {
  using enum Posture::Gait;
  // In the saddle the mount decides, since a rider has no way of his own to go by.
  if (InSaddle) return MountMoves ? Walks : Stands;
  if (Walking()) return Spawn.Running || Hurries(*this) ? Runs : Walks;
  return Spawn.StallTitle.empty() ? Stands : KeepsStall;
}

bool EntityRecord::IsVisited() const {
  return Kind() == net::EntityKind::Npc || Kind() == net::EntityKind::Gate ||
         !Spawn.StallTitle.empty();
}

// The parked goal has to go too, or Step would set him walking again.
void EntityRecord::StandStill() {
  Destination.reset();
  goesOnTo_.reset();
}

// The server's body may be ahead of this one, and had come to its goal before it struck.
void EntityRecord::BreakWalk() {
  // Without a goal nothing is touched, so a second blow on the way doesn't wipe out the goal that
  // the first one parked.
  if (Destination) goesOnTo_ = std::exchange(Destination, std::nullopt);
}

void EntityRecord::TeleportTo(Vec3 point) {
  StandStill();
  EndSlide();
  Position = point;
  SpeedScale = 1;
  PendingYaw.reset();
}

void EntityRecord::TakeSpeed() {
  Speed = Spawn.Running || Hurries(*this) ? Spawn.RunSpeed : Spawn.WalkSpeed;
  // A speed of 0 would never bring him to his goal.
  if (Speed <= 0) Speed = Spawn.RunSpeed > 0 ? Spawn.RunSpeed : SpeedWithoutOne;
}

void EntityRecord::WalkByAngle(Heading heading) {
  Destination = Position + heading.Direction() * AngleWalkReach;
  PendingYaw.reset();
  // The scale comes before TakeSpeed, which reads it through Hurries.
  SpeedScale = 1;
  TakeSpeed();
}

void EntityRecord::Ordered(const MoveOrder& order) {
  if (Dead) return;
  goesOnTo_.reset();
  // A smaller gap to the server's place is left to SpeedScale, so that he doesn't jump.
  if (order.Source && glm::distance(*order.Source, Position) > SnapDistance)
    Position = *order.Source;
  if (!order.Destination) {
    if (order.KeepsMoving) return WalkByAngle(order.Way);
    Destination.reset();
    PendingYaw = order.Way.ToYaw();
    return;
  }
  // One who stands ignores a goal at his feet; one who walks must take it, or he would go on to
  // his old goal.
  if (!Walking() && glm::distance(*order.Destination, Position) < NearEnough) return;
  Destination = order.Destination;
  PendingYaw.reset();
  SpeedScale = MovementSync::SpeedScaleFor(Position, order.Source, *order.Destination);
  TakeSpeed();
}

void EntityRecord::Placed(Vec3 at, Yaw facing) {
  TeleportTo(at);
  if (!Dead) Facing = facing;
}

void EntityRecord::Turned(Yaw facing) {
  if (!Dead) PendingYaw = facing;
}

void EntityRecord::ChangeMotion(std::uint8_t motion) {
  Spawn.MotionState = motion;
  // Other motions, such as sitting, leave Running as it was.
  if (motion == WalkMotion || motion == RunMotion) Spawn.Running = motion == RunMotion;
  if (Walking()) TakeSpeed();
  Posture.Sit(motion == SeatedMotion, true);
}

void EntityRecord::Step(const EntityScope& scope, float factor, float seconds) {
  // Where he was sent meanwhile; the end of a slide would make him forget it.
  const auto goesOn = Destination;
  if (SlideOn()) {
    Destination = goesOn;
    return;
  }
  // Whoever is held neither walks nor turns, but keeps his goals for later.
  if (Held) return;
  if (goesOnTo_ && !Posture.Acts() && !Posture.Lies())
    Destination = std::exchange(goesOnTo_, std::nullopt);
  if (Walking()) Walk(scope, factor, seconds);
  TurnBy(TurnSpeed * seconds);
}

void EntityRecord::Walk(const EntityScope& scope, float factor, float seconds) {
  const Vec3 way = *Destination - Position;
  const float left = std::hypot(way.x, way.z);
  const float step = Speed * SpeedScale * factor * seconds;
  if (left > 0.001f) PendingYaw = Yaw::Of(way);
  // Distances are flat, and the height comes from the floor. With a step of 1 and 4 left he goes a
  // quarter of the way; with 0.5 left he is put on the goal itself. This also keeps a way of
  // length 0 from being divided by below.
  if (step >= left) {
    Position = scope.OnFloor(*Destination);
    Destination.reset();
    SpeedScale = 1;
    return;
  }
  const float part = step / left;
  Position = scope.OnFloor(Position + Vec3(way.x * part, 0, way.z * part));
}

}  // namespace world
