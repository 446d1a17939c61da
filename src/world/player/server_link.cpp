#include "world/player/server_link.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/platform/maths.h"

namespace world {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr double LongestRoundTrip = 2;
constexpr double TurnEvery = 0.1, SteerEvery = 0.5, StopAfter = 0.15;
constexpr float LeastTurn = 1;      // degrees
constexpr double AimedAhead = 0.5;  // seconds
constexpr float Reach = 1000;       // of a walk on and on
constexpr float SamePlace = 3;      // the server answers in whole units
constexpr float SpeedDeadZone = 0.2f, Slowest = 0.7f, Fastest = 1.3f;
constexpr double TrailKept = 3, Leeway = 0.3;

Vec2 Flat(Vec3 point) {
  return {point.x, point.z};
}

}  // namespace

void ServerLink::Begin(Vec3 at, double now) {
  body_.Place(Flat(at), now);
  sent_.clear();
  trail_.clear();
  ahead_.reset();
  turn_.reset();
  stop_.reset();
  steering_ = false;
}

void ServerLink::WalkTo(Vec3 goal, float speed, double now) {
  ahead_.reset();
  turn_.reset();
  stop_.reset();
  lastSent_ = now;
  sent_.push_back({Flat(goal), now});
  body_.WalkTo(Flat(goal), speed, now + OneWay());
  Requests.WalkTo(goal);
}

void ServerLink::SendAhead(Heading heading, float speed, double now) {
  aheadSent_ = lastSent_ = now;
  const double there = now + OneWay();
  const Vec2 from = body_.At(there);
  body_.WalkTo(from + Flat(heading.Direction()) * Reach, speed, there);
  Requests.WalkAhead(heading);
}

void ServerLink::WalkAhead(Yaw direction, Vec3 position, float speed, double now) {
  turn_.reset();
  stop_.reset();
  const Vec2 gap = Flat(position) - BodyThen(now);
  if (ahead_ && glm::length(gap) > SteerFrom) {
    if (now - steered_ < SteerEvery) return;
    // Towards where we shall be.
    const Vec2 way = gap + Flat(direction.Direction()) * speed * static_cast<float>(AimedAhead);
    steered_ = now;
    steering_ = true;
    ahead_ = direction;
    if (glm::length(way) > 1e-4f) SendAhead(Heading::Of({way.x, 0, way.y}), speed, now);
    return;
  }
  const bool turned =
      !ahead_ || std::fabs(engine::AngleBetween(ahead_->Degrees, direction.Degrees)) > LeastTurn;
  if (!turned && !steering_) return;
  if (ahead_ && now - aheadSent_ < TurnEvery) return;
  steering_ = false;
  ahead_ = direction;
  SendAhead(direction.ToHeading(), speed, now);
}

void ServerLink::Turn(Yaw facing) {
  turn_ = facing;
}

void ServerLink::Stop(Yaw facing) {
  ahead_.reset();
  turn_.reset();
  steering_ = false;
  stop_ = facing;
}

void ServerLink::Step(Vec3 position, double now) {
  trail_.push_back({Flat(position), now});
  while (trail_.front().When < now - TrailKept) trail_.pop_front();
  while (!sent_.empty() && sent_.front().When < now - TrailKept) sent_.pop_front();
  if (stop_ && now - lastSent_ >= StopAfter) {
    lastSent_ = stopSent_ = now;
    body_.Stop(now + OneWay());
    Requests.Stop(std::exchange(stop_, std::nullopt)->ToHeading());
  }
  if (turn_ && now - turnSent_ >= TurnEvery) {
    turnSent_ = now;
    Requests.Turn(std::exchange(turn_, std::nullopt)->ToHeading());
  }
}

bool ServerLink::IsOrder(Vec3 goal, double now) {
  const auto ours = std::ranges::find_if(
      sent_, [&](const Sent& sent) { return glm::distance(sent.Goal, Flat(goal)) < SamePlace; });
  if (ours == sent_.end()) {
    body_.WalkTo(Flat(goal), 50, now - OneWay());
    return true;
  }
  const double took = now - ours->When;
  if (took > 0 && took < LongestRoundTrip) roundTrip_ += (took - roundTrip_) * 0.2;
  sent_.erase(sent_.begin(), ours + 1);  // an answer to each comes in order
  return false;
}

bool ServerLink::AwaitsStop(double now) const {
  return stopSent_ >= 0 && now - stopSent_ < roundTrip_ + Leeway;
}

ServerLink::Correction ServerLink::Correct(Vec3 at, bool placed, bool stands, double now) {
  const Vec2 point = Flat(at);
  if (stands) {
    body_.Place(point, now - OneWay());
    ahead_.reset();
  } else {
    body_.Report(point, now - OneWay());
  }
  if (trail_.empty()) return Correction::Snap;
  // It was there when we were a round trip younger.
  float gap = glm::distance(trail_.back().At, point);
  if (!placed)
    for (const Footprint& print : trail_)
      if (print.When >= now - roundTrip_ - Leeway)
        gap = std::min(gap, glm::distance(print.At, point));
  return gap >= SnapFrom ? Correction::Snap : Correction::Keep;
}

float ServerLink::SpeedFactor(Vec3 position, Yaw direction, float speed, double now) const {
  const double then = now + OneWay();
  if (speed <= 0 || !body_.Walks(then)) return 1;
  const float ahead = glm::dot(body_.At(then) - Flat(position), Flat(direction.Direction()));
  if (std::fabs(ahead) < SpeedDeadZone) return 1;
  return std::clamp(1 + ahead / (speed * static_cast<float>(AimedAhead)), Slowest, Fastest);
}

}  // namespace world
