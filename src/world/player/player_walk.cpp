#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/object.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

// How the own character gets from place to place.
namespace world {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float Reach = 1000;        // of a walk on in a direction
constexpr float GroundAround = 260;  // is there before somebody arrives by a jump
constexpr float Jump = 90;           // a longer step is one
constexpr float StickAhead = 0.6f;   // seconds of walking that each of its requests covers
constexpr double StickEvery = 0.15;
constexpr float NewDirection = 15;  // degrees; goes out at once
constexpr double LeastGap = 0.05;   // between two of them even then
constexpr float BodyTurns = 720;    // degrees a second
constexpr float DropHeight = 7, Gravity = 400;
constexpr float MeetBefore = 20, MeetFrom = 2, MeetAhead = 0.5f;  // units, units, seconds
constexpr float SlidingTurns[] = {20, 40, 60, 80};
constexpr float Arrived = 1e-3f;
constexpr float OnTerrain = 3;
constexpr double WallRemembered = 30;

Vec3 Flat(Vec3 way) {
  return {way.x, 0, way.z};
}

// `way` units on towards a goal, or there.
Vec3 Towards(Vec3 goal, Vec3 from, float way) {
  const Vec3 left = Flat(goal - from);
  const float length = glm::length(left);
  return length <= way ? from + left : from + left * (way / length);
}

}  // namespace

void PlayerController::Advance(float seconds) {
  const Vec3 before = Position;
  // Where he is to go from the end of a slide; that end would make him forget it.
  const auto queued = queuedSpot_;
  if (SlideOn())
    queuedSpot_ = queued;
  else if (way_ != Way::None && !Locked())
    Walk(seconds);
  if (glm::distance(Flat(Position), Flat(before)) > Jump)
    world_->LoadGroundWithin(Position, GroundAround);
  FollowGround(Position, seconds);
  Owner().SetPosition(Position);
  if (way_ == Way::Stick)
    SendStickWalk();
  else
    stickSent_ = -1;
  TellRegion();
}

void PlayerController::Walk(float seconds) {
  const double now = Now();
  const float speed = CurrentSpeed();
  const bool toSpot = way_ == Way::Spot;
  if (toSpot) {
    const Vec3 left = Flat(goal_ - Position);
    if (glm::length(left) < Arrived) return Arrive();
    direction_ = Yaw::Of(left);
  }
  if (seconds <= 0) return;
  const float way = speed * Server.SpeedFactor(Position, direction_, speed, now) * seconds;
  const Vec3 goal = toSpot ? AimForSpot() : Position + direction_.Direction() * Reach;
  const bool free = StepTo(goal, way) || (toSpot ? StepTo(goal_, way) : StepAlongWall(way));
  if (toSpot && free && glm::length(Flat(goal_ - Position)) < Arrived) return Arrive();
  if (!free && (toSpot || way_ == Way::Ahead)) {
    // Up to it, however long this frame was.
    const Vec3 end = world_->TraceWalk(Position, Towards(toSpot ? goal_ : goal, Position, way)).End;
    Position = {end.x, Position.y, end.z};
    TellWall(goal);
    StandStill();
    Server.WalkTo(Position, speed, now);  // it doesn't know this wall
  } else if (way_ == Way::Keys || way_ == Way::Ahead) {
    Server.WalkAhead(direction_, Position, speed, now);
  }
}

void PlayerController::Arrive() {
  const auto errand = std::exchange(errand_, std::nullopt);
  StandStill();
  if (errand && glm::length(Flat(errand->Point - Position)) <= errand->Distance) errand->Arrived();
}

void PlayerController::TellWall(Vec3 goal) {
  const Vec3 at = Position;
  wallStop_ = {way_ == Way::Spot ? "a walk to a spot" : "an angle walk", at, Now()};
  const Vec2 here = world_->GameCoordinates(at), there = world_->GameCoordinates(goal);
  const bool terrain = !(at.y > world_->GroundHeightAt(at.x, at.z) + OnTerrain);
  engine::LogGame(
      fmt::format("Walk ended by a wall at X:{:.1f} Y:{:.1f} y {:.1f} ({} mode), {} "
                  "X:{:.1f} Y:{:.1f}",
                  here.x, here.y, at.y, terrain ? "terrain" : "object",
                  way_ == Way::Spot ? "short of" : "by an angle, far point", there.x, there.y));
}

void PlayerController::HearEchoWithoutSource(Vec3 destination) {
  const auto stop = std::exchange(wallStop_, std::nullopt);
  if (!stop || Now() - stop->When > WallRemembered) return;
  const Vec2 to = world_->GameCoordinates(destination), at = world_->GameCoordinates(Position),
             wall = world_->GameCoordinates(stop->Place);
  engine::LogGame(fmt::format(
      "Echo without source to X:{:.1f} Y:{:.1f}: the server's body was still walking, "
      "ours stood at X:{:.1f} Y:{:.1f} since {:.1f} s ({} ended by a wall of ours at X:{:.1f} "
      "Y:{:.1f})",
      to.x, to.y, at.x, at.y, Now() - stop->When, stop->Walk, wall.x, wall.y));
}

// Two bodies that go to the same goal from different places meet on the way, not at its end.
Vec3 PlayerController::AimForSpot() const {
  const Vec3 left = Flat(goal_ - Position);
  if (glm::length(left) < MeetBefore) return goal_;
  const Vec3 ahead = glm::normalize(left);
  const Vec2 body = Server.BodyThen(Now());
  const Vec3 gap = Flat(Vec3(body.x, 0, body.y) - Position);
  if (glm::length(gap) < MeetFrom) return goal_;
  // Who is ahead of the other waits by his speed: a step back would hold him for ever.
  const Vec3 aside = gap - ahead * glm::dot(gap, ahead);
  return Position + ahead * (CurrentSpeed() * MeetAhead) + aside;
}

void PlayerController::SendStickWalk() {
  const double now = Now();
  const Vec3 place = Position;
  const float speed = CurrentSpeed();
  const bool turned =
      std::fabs(engine::AngleBetween(stickDirection_.Degrees, direction_.Degrees)) > NewDirection;
  if (now - stickSent_ < (turned ? LeastGap : StickEvery)) return;
  stickSent_ = now;
  stickDirection_ = direction_;
  const Vec3 ahead = place + direction_.Direction() * (speed * StickAhead);
  const Vec3 end = world_->TraceWalk(place, ahead).End;
  const Vec2 goal = Server.GoalInReach(
      Vec2(end.x, end.z),
      [&](Vec2 from, Vec2 to) {
        return !world_->TraceWalk({from.x, place.y, from.y}, {to.x, place.y, to.y}).Stopped();
      },
      now);
  Server.WalkTo({goal.x, end.y, goal.y}, speed, now);
}

bool PlayerController::StepTo(Vec3 goal, float way) {
  const Vec3 to = Towards(goal, Position, way);
  const WalkTrace trace = world_->TraceWalk(Position, to);
  if (trace.Stopped()) return false;
  // Up a ramp, also when a long frame leads him far: else he would go on below it.
  Position = {to.x, std::max(to.y, trace.End.y), to.z};
  return true;
}

bool PlayerController::StepAlongWall(float way) {
  const Vec3 from = Position;
  for (const float turn : SlidingTurns)
    for (const float side : {turn, -turn}) {
      const Yaw aside{direction_.Degrees + side};
      if (StepTo(from + aside.Direction() * Reach, way * std::cos(glm::radians(turn)))) return true;
    }
  return false;
}

void PlayerController::FollowGround(Vec3& point, float seconds) {
  const float ground = world_->GroundHeight(point.x, point.y, point.z);
  if (std::isnan(ground)) return;
  if (point.y <= ground + DropHeight) {
    fall_ = 0;
    point.y = ground;
    return;
  }
  fall_ += Gravity * seconds;
  point.y = std::max(ground, point.y - fall_ * seconds);
}

void PlayerController::PutAt(Vec3 point) {
  world_->LoadGroundWithin(point, GroundAround);
  point.y = world_->GroundHeightAt(point);
  Position = point;
  Owner().SetPosition(point);
}

void PlayerController::WatchRegion(std::function<void(std::uint16_t)> watch) {
  regionWatch_ = std::move(watch);
  region_.reset();
  TellRegion();
}

void PlayerController::TellRegion() {
  if (!regionWatch_) return;
  const std::uint16_t region =
      world_->IsDungeon() ? world_->DungeonId() : world_->RegionOf(Position).Id();
  if (std::exchange(region_, region) != region) regionWatch_(region);
}

void PlayerController::Turn(float seconds) {
  if (way_ != Way::None) PendingYaw = direction_;
  TurnBy(BodyTurns * seconds);
}

}  // namespace world
