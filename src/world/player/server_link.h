#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>

#include "engine/core/geometry.h"
#include "world/entities/directions.h"
#include "world/player/server_body.h"
#include "world/player/walk_requests.h"

namespace world {

// Why the own place is corrected.
enum class CorrectionKind : std::uint8_t { Turned, Moved, Stopped, Placed };

// Keeps the server's copy of the character close to ours: sends the walks, turns and stops, seldom
// enough, and says from the answers how far the two are apart. Game seconds; part of the
// `PlayerController`.
class ServerLink {
 public:
  WalkRequests Requests;

  void Begin(engine::Vec3 at, double now);
  // Ours was put somewhere and stands: what is still on its way would lead the server's body off.
  void Settle(engine::Vec3 at, float speed, double now);

  void WalkTo(engine::Vec3 goal, float speed, double now);
  // On in this direction, and again whenever that changes or the server's body strays.
  void WalkAhead(Yaw direction, engine::Vec3 position, float speed, double now);
  void Turn(Yaw facing);
  void Stop(Yaw facing);
  void StopAtOnce(Yaw facing, double now);  // for when no step may follow
  // No body gets there any more, and none is asked again.
  void GiveUpWalks();
  void ChangeSpeed(float speed, double now) { body_.ChangeSpeed(speed, now); }
  // Each frame: sends what had to wait.
  void Step(engine::Vec3 position, double now);

  // The server walks our character there. False: it only repeats what we have asked.
  bool IsOrder(engine::Vec3 goal, float speed, double now);
  void HearAhead(Heading way);  // it walks on and on
  bool HasAskedSince(double when) const { return lastSent_ > when; }
  // After the stop that it has just told: it was our own, and we have asked for a way since then.
  bool GoesOn() const { return goesOn_; }
  enum class Correction { Keep, Snap };
  // It says where the body is, and why.
  Correction Correct(engine::Vec3 at, CorrectionKind why, double now);
  // We stand here, and the server's last word leads the body to another place, which nothing
  // explains that is still on its way.
  bool IsElsewhere(engine::Vec3 position, double now) const;

  // Times our speed, so that both arrive together.
  float SpeedFactor(engine::Vec3 position, Yaw direction, float speed, double now) const;
  // Where the server's body will be when what we send now has arrived.
  engine::Vec2 BodyThen(double now) const { return body_.At(now + OneWay()); }
  // Until it has answered, nobody knows when that body has set out.
  bool HasHeardAll(double now) const { return !HasRequestUnderWay(now); }
  // The goal, when that body can go there straight; else our newest place that it can reach.
  using Free = std::function<bool(engine::Vec2 from, engine::Vec2 to)>;
  engine::Vec2 GoalInReach(engine::Vec2 goal, const Free& free, double now) const;

  static constexpr float SnapFrom = 20, SteerFrom = 5;

 private:
  double OneWay() const { return roundTrip_ / 2; }
  void SendAhead(Heading heading, float speed, double now);
  void SendStop(double now);
  void AskAgain(engine::Vec3 position, double now);
  bool HasRequestUnderWay(double now) const;      // the server hasn't answered it yet
  bool HasAskedFor(engine::Vec3 position) const;  // and may still get there
  void HearStop(engine::Vec2 at, double now);
  float DistanceFromTrail(engine::Vec2 point, double since) const;

  struct Sent {
    engine::Vec2 Goal;
    double When;
    float Speed;
    int Tries = 0;  // before this one
  };
  struct Footprint {
    engine::Vec2 At;
    double When;
  };
  ServerBody body_;
  std::deque<Sent> sent_;     // walks to points that the server hasn't repeated yet
  std::deque<double> stops_;  // sent, and not answered yet
  engine::Vec2 ends_{0};      // where the body will stand, by the server's last word
  bool goesOn_ = false;
  std::deque<Footprint> trail_;  // our way of the last moments
  double roundTrip_ = 0.2;
  std::optional<Yaw> ahead_;  // the direction sent last, while walking on in one
  bool steering_ = false;
  double aheadSent_ = -1, steered_ = -1, turnSent_ = -1, lastSent_ = -1;
  std::optional<Yaw> turn_, stop_;  // to be sent
};

}  // namespace world
