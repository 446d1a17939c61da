#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>

#include "engine/log/few_failures.h"
#include "world/entities/body_tilt.h"
#include "world/entities/figure.h"

namespace world {

struct EntityScope;

// How somebody leans with the ground, and where he stood when it was looked at.
struct GroundLean {
  BodyTiltState State;
  engine::Vec3 At{0};
  float Facing = std::numeric_limits<float>::quiet_NaN();
  double Stepped = 0, NextLogAt = 0;
};

// Somebody or something that the server has announced. The record says where it is; its body only
// shows that. Owned by the `EntityList`.
struct EntityRecord final : Figure {
  using Figure::Figure;

  std::string CodeName;            // of its object; empty: unknown
  float PickWidth = 0;             // a finger hits it so far from its middle
  std::uint32_t Creep = 0;         // how it leans with the ground; 0: not at all
  engine::Quat Lying{1, 0, 0, 0};  // of things on the ground
  float AddedYaw = 0;              // some models stand turned
  GroundLean Lean;

  // Where its body was put last; none: it must be put anew. On its way, it is once it has gone
  // `LeastMove`: less nobody would see.
  struct Stand {
    engine::Vec3 At;
    float Facing;
  };
  std::optional<Stand> Stands;
  float LeastMove = 0;

  std::optional<engine::Vec3> Destination;  // none: it stands
  float Speed = 0;
  float SpeedScale = 1;             // to catch up with the server
  bool FastMover = false;           // runs whenever it can
  engine::FewFailures Failures{1};  // of its steps

  bool InSaddle = false;  // goes where its mount goes
  bool MountMoves = false;

  bool IsVisited() const;  // a tap leads there, to talk or to buy
  bool Walking() const { return Destination.has_value(); }
  // Where he is sent, also if he strikes or lies on his way.
  std::optional<engine::Vec3> Goal() const { return Destination ? Destination : goesOnTo_; }
  bool HasOrder() const override { return Walking(); }
  world::Posture::Gait GaitNow() const override;

  void StandStill() override;
  void BreakWalk() override;
  void TeleportTo(engine::Vec3 point) override;
  void Ordered(const MoveOrder& order) override;
  void Stopped(engine::Vec3 at, Yaw facing) override { Placed(at, facing); }
  void Placed(engine::Vec3 at, Yaw facing) override;
  void Turned(Yaw facing) override;
  void ChangeMotion(std::uint8_t motion) override;

  void WalkByAngle(Heading heading);  // on and on
  void TakeSpeed();                   // that it has for its way now
  // A frame of its way, its slide and its turning. `factor`: times its own speed.
  void Step(const EntityScope& scope, float factor, float seconds);

 private:
  std::optional<engine::Vec3> goesOnTo_;  // once he has struck or risen
  void Walk(const EntityScope& scope, float factor, float seconds);
};

}  // namespace world
