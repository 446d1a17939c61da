/*
 * Keeps a prediction of where the server has our character: each request sent and each answer
 * heard goes into body_, shifted by half the estimated round trip. Walks go out at once or at
 * short intervals, while turns and stops wait in turn_ and stop_ for Step. Answers are matched
 * against sent_ and stops_, which tells an echo of our own request from an order. Corrections are
 * held against trail_, the way we walked lately, so Step has to run each frame to record it.
 */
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
constexpr double LongestTrail = 20, Leeway = 0.3;
constexpr double LookedBack = 3;      // for a way round a corner
constexpr double LongestAnswer = 20;  // a server that never answers
constexpr std::size_t MostSent = 64;
constexpr int MostTries = 12;  // the server may have a reason

Vec2 Flat(Vec3 point) {
  return {point.x, point.z};
}

}  // namespace

void ServerLink::Begin(Vec3 at, double now) {
  body_.Place(Flat(at), now);  // what was sent before is still answered
  ends_ = Flat(at);
  trail_.clear();
  ahead_.reset();
  turn_.reset();
  stop_.reset();
  steering_ = false;
}

void ServerLink::Settle(Vec3 at, float speed, double now) {
  // Begin leaves sent_ and stops_ alone, so an older request may still move the body; this walk to
  // our own place comes after it and brings the body back.
  const bool waits = HasRequestUnderWay(now);
  Begin(at, now);
  if (waits) WalkTo(at, speed, now);
}

void ServerLink::WalkTo(Vec3 goal, float speed, double now) {
  // A stop or turn still held back would otherwise go out after this walk and spoil it.
  ahead_.reset();
  turn_.reset();
  stop_.reset();
  lastSent_ = now;
  sent_.push_back({Flat(goal), now, speed});
  if (sent_.size() > MostSent) sent_.pop_front();
  body_.WalkTo(Flat(goal), speed, now + OneWay());
  Requests.WalkTo(goal);
}

void ServerLink::SendAhead(Heading heading, float speed, double now) {
  aheadSent_ = lastSent_ = now;
  const double there = now + OneWay();
  // Starts from the place predicted for the arrival, as the body keeps moving until then. Walking
  // on is modelled as a straight walk to a point 1000 units off.
  const Vec2 from = body_.At(there);
  body_.WalkTo(from + Flat(heading.Direction()) * Reach, speed, there);
  Requests.WalkAhead(heading);
}

void ServerLink::WalkAhead(Yaw direction, Vec3 position, float speed, double now) {
  turn_.reset();
  stop_.reset();
  const Vec2 gap = Flat(position) - BodyThen(now);
  if (ahead_ && glm::length(gap) > SteerFrom) {
    // Nothing goes out between two steers, not even a changed direction. The aim is the gap plus
    // half a second of our way: at speed 50 and 10 units to the side, that is 25 ahead and 10
    // across, a bend of about 22 degrees.
    if (now - steered_ < SteerEvery) return;
    // Towards where we shall be.
    const Vec2 way = gap + Flat(direction.Direction()) * speed * static_cast<float>(AimedAhead);
    steered_ = now;
    steering_ = true;
    // Holds the direction wished for, not the bent one just sent; steering_ records that the two
    // differ.
    ahead_ = direction;
    if (glm::length(way) > 1e-4f) SendAhead(Heading::Of({way.x, 0, way.y}), speed, now);
    return;
  }
  const bool turned =
      !ahead_ || std::fabs(engine::AngleBetween(ahead_->Degrees, direction.Degrees)) > LeastTurn;
  // After steering even an unchanged direction is sent once more, since the body still follows the
  // bent heading.
  if (!turned && !steering_) return;
  // Returns before ahead_ changes, so that a later call still sees the turn as unsent.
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

void ServerLink::StopAtOnce(Yaw facing, double now) {
  Stop(facing);
  SendStop(now);
}

void ServerLink::SendStop(double now) {
  lastSent_ = now;
  stops_.push_back(now);
  body_.Stop(now + OneWay());
  // Needs stop_ to be filled, as both callers ensure; the exchange empties it, so one stop goes
  // out once.
  Requests.Stop(std::exchange(stop_, std::nullopt)->ToHeading());
}

void ServerLink::GiveUpWalks() {
  // The entries stay in the queue, because their echoes must still be matched in IsOrder.
  for (Sent& walk : sent_) walk.Tries = MostTries;
}

bool ServerLink::HasAskedFor(Vec3 position) const {
  return !sent_.empty() && sent_.back().Tries < MostTries &&
         glm::distance(sent_.back().Goal, Flat(position)) <= SamePlace;
}

// Nobody has answered the walk that ended here: its body may never have set out.
void ServerLink::AskAgain(Vec3 position, double now) {
  constexpr double Patience = 10;
  if (!HasAskedFor(position) || now - lastSent_ < Patience) return;
  // A copy, since WalkTo changes the queue. The new entry starts with no tries, so the count is
  // carried over: after twelve repeats HasAskedFor turns false and the asking ends.
  const Sent last = sent_.back();
  WalkTo(position, last.Speed, now);
  sent_.back().Tries = last.Tries + 1;
}

void ServerLink::Step(Vec3 position, double now) {
  AskAgain(position, now);
  trail_.push_back({Flat(position), now});
  while (trail_.front().When < now - LongestTrail) trail_.pop_front();
  while (!stops_.empty() && stops_.front() < now - LongestAnswer) stops_.pop_front();
  if (stop_ && now - lastSent_ >= StopAfter) SendStop(now);
  if (turn_ && now - turnSent_ >= TurnEvery) {
    turnSent_ = now;
    Requests.Turn(std::exchange(turn_, std::nullopt)->ToHeading());
  }
}

// It walks straight and waits at walls, so that it would stay behind the corner we have passed.
Vec2 ServerLink::GoalInReach(Vec2 goal, const Free& free, double now) const {
  const Vec2 body = BodyThen(now);
  if (free(body, goal)) return goal;
  // From the newest footprint backwards, so that the body is led to the latest place it can reach.
  for (auto at = trail_.rbegin(); at != trail_.rend() && at->When > now - LookedBack; ++at)
    if (free(body, at->At)) return at->At;
  return goal;
}

bool ServerLink::HasRequestUnderWay(double now) const {
  return (!sent_.empty() && sent_.back().When > now - LongestAnswer) || !stops_.empty() ||
         (aheadSent_ >= 0 && now - aheadSent_ < roundTrip_);
}

bool ServerLink::IsElsewhere(Vec3 position, double now) const {
  constexpr double Patience = 3;  // by then it should have heard us
  return stops_.empty() && !stop_ && now - lastSent_ >= Patience && !HasAskedFor(position) &&
         glm::distance(ends_, Flat(position)) >= SnapFrom;
}

void ServerLink::HearAhead(Heading way) {
  ends_ += Flat(way.Direction()) * Reach;
}

// Answers come in order, each once, however late: no time makes one an order.
bool ServerLink::IsOrder(Vec3 goal, float speed, double now) {
  ends_ = Flat(goal);
  // Takes the oldest match, so two walks to one goal are answered in the order they were sent.
  const auto ours = std::ranges::find_if(
      sent_, [&](const Sent& sent) { return glm::distance(sent.Goal, Flat(goal)) < SamePlace; });
  if (ours == sent_.end()) {
    if (HasRequestUnderWay(now)) return false;  // and it will obey that one
    body_.WalkTo(Flat(goal), speed, now - OneWay());
    return true;
  }
  const double took = now - ours->When;
  // A moving average: from 0.2 s, an answer after 0.7 s gives 0.3 s. Answers of two seconds or
  // more don't count.
  if (took > 0 && took < LongestRoundTrip) roundTrip_ += (took - roundTrip_) * 0.2;
  // Copied because the erase below invalidates the iterator.
  const Vec2 answered = ours->Goal;
  std::erase_if(stops_, [&](double when) { return when < ours->When; });
  sent_.erase(sent_.begin(), ours + 1);  // an answer to each comes in order
  for (Sent& rest : sent_)
    if (rest.Goal == answered) rest.Tries = MostTries;
  return false;
}

ServerLink::Correction ServerLink::Correct(Vec3 at, CorrectionKind why, double now) {
  const Vec2 point = Flat(at);
  const bool placed = why == CorrectionKind::Placed;
  double asked = now;  // what it answers
  if (placed) {
    body_.Place(point, now - OneWay());
    ends_ = point;
    ahead_.reset();
  } else if (why == CorrectionKind::Stopped) {
    // Must be read before HearStop, which takes this stop off the queue.
    if (!stops_.empty()) asked = stops_.front();
    HearStop(point, now);
  } else {
    const double then = now - OneWay();
    // A server that hears late is behind us, and gets to the same goal.
    const bool isKnown =
        why == CorrectionKind::Moved && glm::distance(body_.At(then), point) < SnapFrom;
    // Comes after the comparison above, which needs the prediction as it was before this report.
    body_.Report(point, then);
    if (isKnown && !trail_.empty()) return Correction::Keep;
  }
  if (trail_.empty()) return Correction::Snap;
  if (!sent_.empty()) asked = std::min(asked, sent_.front().When);
  // The window reaches back to the oldest request it may answer. With nothing outstanding, a round
  // trip of 0.2 s and now at 100, it begins at 99.5.
  const float gap = placed ? glm::distance(trail_.back().At, point)
                           : DistanceFromTrail(point, std::min(asked, now - roundTrip_) - Leeway);
  if (gap < SnapFrom) return Correction::Keep;
  // Repeating the same correction then finds no gap and causes no second snap.
  trail_.assign(1, {point, now});  // what comes next is held against that
  return Correction::Snap;
}

void ServerLink::HearStop(Vec2 at, double now) {
  ends_ = at;
  goesOn_ = false;
  if (!stops_.empty()) {
    const double sent = stops_.front();
    stops_.pop_front();
    std::erase_if(sent_, [sent](const Sent& walk) { return walk.When < sent; });
    // SendStop sets lastSent_ to the stop's own time, so only a later request makes this true. The
    // body then keeps its new walk and isn't placed.
    goesOn_ = HasAskedSince(sent);
    if (goesOn_) return body_.Report(at, std::min(sent + OneWay(), now));
  }
  body_.Place(at, now - OneWay());
  ahead_.reset();
}

// It was there when we were a round trip younger, or when we sent what it answers now.
float ServerLink::DistanceFromTrail(Vec2 point, double since) const {
  float least = glm::distance(trail_.back().At, point);
  for (std::size_t i = trail_.size() - 1; i > 0 && trail_[i].When >= since; --i) {
    const Vec2 from = trail_[i - 1].At, way = trail_[i].At - from;
    const float length = glm::dot(way, way);
    // The nearest point of the segment: from (0,0) to (10,0), the point (4,3) gives 0.4 and a
    // distance of 3. The length is squared, and zero where we stood still.
    const float part =
        length > 0 ? std::clamp(glm::dot(point - from, way) / length, 0.0f, 1.0f) : 0;
    least = std::min(least, glm::distance(from + way * part, point));
  }
  return least;
}

float ServerLink::SpeedFactor(Vec3 position, Yaw direction, float speed, double now) const {
  const double then = now + OneWay();
  if (speed <= 0 || !body_.Walks(then)) return 1;
  const float ahead = glm::dot(body_.At(then) - Flat(position), Flat(direction.Direction()));
  if (std::fabs(ahead) < SpeedDeadZone) return 1;
  // With the body 5 units ahead at speed 50 this gives 1 + 5 / 25 = 1.2; 10 units behind would
  // give 0.6 and is held at 0.7.
  return std::clamp(1 + ahead / (speed * static_cast<float>(AimedAhead)), Slowest, Fastest);
}

}  // namespace world
