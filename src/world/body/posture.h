#pragma once

#include <optional>

#include "world/body/clip_id.h"

namespace engine {
class Clocks;
}

namespace world {

class BodyModel;

// Something that a body does in its place: a stroke, a cast, a gesture.
struct TimedAction {
  ClipId Clip = ClipId::Attack;  // none: it only waits
  double Seconds = 0;
  bool Holds = true;       // nobody walks meanwhile; else whoever sets out breaks it off
  bool OnTheMove = false;  // seen also while he walks
  int Priority = 0;        // a lower one doesn't take the place of what is seen already
  double Steady = 0;       // seconds in which a blow doesn't make him flinch
};

// What a body does besides walking: it acts, sits, flinches, falls, lies, dies and rises. Goes on
// while there is no body, and shows on the next one. Part of a `Figure`; by the game clock.
class Posture {
 public:
  explicit Posture(const engine::Clocks& time) : time_(time) {}
  void Use(BodyModel* body);  // in place of the old one; null: none for now

  enum class Gait { Stands, Walks, Runs, KeepsStall };
  void Step(Gait gait);  // once a frame

  void Act(const TimedAction& action);  // in place of another one, or of sitting
  void EndAction();
  void Flinch(ClipId how);
  void FallFor(double seconds);  // thrown to the ground
  void Sit(bool sits, bool animate);
  // `lying`: from the ground; `instant`: it has lain there for long.
  void Die(bool lying, bool instant);
  void Revive();

  bool Dead() const { return dead_; }
  bool Sits() const { return sits_; }
  bool Acts() const;    // a stroke, a cast
  bool Lies() const;    // thrown to the ground, or dead
  bool Locked() const;  // may not walk

 private:
  bool Play(ClipId clip, float fade);
  bool PlayEnd(ClipId clip);  // as it lies there afterwards
  void PlayOn();              // the action, from where it has come to
  float LengthOf(ClipId clip, ClipId otherwise) const;
  void Rise();
  void Move(Gait gait);

  const engine::Clocks& time_;
  BodyModel* body_ = nullptr;
  bool dead_ = false, diedLying_ = false, sits_ = false;
  TimedAction action_;  // the last one
  double actionSince_ = 0, actionUntil_ = 0;
  double downUntil_ = 0, sitUntil_ = 0, poseUntil_ = 0;
  Gait gait_ = Gait::Stands;
  int moves_ = 0;  // steps for which it surely goes on with its gait
  double lostLogged_ = -1;
};

}  // namespace world
