#pragma once

#include <optional>

#include "world/entities/world_links.h"

namespace world {

class BodyModel;

// What the own body does besides walking: it acts, sits, falls, dies and rises, and stays in its
// place meanwhile. Game seconds; part of the `PlayerController`.
class PlayerStance {
 public:
  explicit PlayerStance(BodyModel& body) : body_(&body) {}
  void Use(BodyModel& body) { body_ = &body; }  // in place of the old one

  enum class Gait { Stands, Walks, Runs };
  void Step(Gait gait, double now);  // once a frame

  void PlayTimedAction(const TimedAction& action, double now);
  void StartCastLock(double seconds, double now);  // thrown to the ground for so long
  void EndActionLock();
  void Flinch(double now);
  void SetSitting(bool sits, bool animate, double now);
  // `lying`: from the ground; `instant`: it has lain there for long.
  void SetDeadState(bool dead, bool lying, bool instant, double now);

  bool Dead() const { return dead_; }
  bool Sits() const { return sits_; }
  bool Locked(double now) const;

 private:
  bool Play(ClipId clip, float fade);
  void Rise(double now);
  void Move(Gait gait, double now);

  BodyModel* body_;
  bool dead_ = false, sits_ = false;
  double actionUntil_ = 0, castUntil_ = 0, sitUntil_ = 0, poseUntil_ = 0;
  std::optional<ClipId> second_;
  double secondFrom_ = 0;
  Gait gait_ = Gait::Stands;
  double lostLogged_ = -1;
};

}  // namespace world
