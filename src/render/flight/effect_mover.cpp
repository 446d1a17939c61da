/*
 * Carries an effect from where its object stands to a target that may move, either along a
 * straight line with an arc laid over it or along a wandering path. `SetOut` fixes the start, for
 * a new mover and for one sent off by `FlyAgain`; `StepNow` then moves it once a frame. `Arrive`
 * reports the landing, plays the impact, lets go of what should outlast the flight and calls
 * `End`.
 */
#include "render/flight/effect_mover.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/random.h"
#include "engine/platform/maths.h"
#include "render/effects/effect_player.h"
#include "world/body/body_model.h"

namespace render {

using engine::Vec3;

EffectMover::EffectMover(EffectStore& effects, FlightPlan plan, Vec3 to, Target target)
    : effects_(effects), plan_(std::move(plan)), to_(to), target_(std::move(target)) {}

EffectMover::~EffectMover() = default;

void EffectMover::OnCreated() {
  SetOut();
}

// The object must already stand at the new start, since `SetOut` reads its position. An old path
// has to go, or `StepNow` would follow it, and `lastFrame_` is cleared so that the new flight can
// step in this same frame.
void EffectMover::FlyAgain(FlightPlan plan, Vec3 to, Target target) {
  plan_ = std::move(plan);
  to_ = to;
  target_ = std::move(target);
  path_.reset();
  pathMs_ = travelled_ = sinceCopy_ = 0;
  elapsed_ = 0;
  lastFrame_ = -1;
  Owner().SetActive(true);
  SetOut();
}

void EffectMover::End() {
  if (!Rests) return Owner().Destroy();
  Owner().SetActive(false);
}

void EffectMover::SetOut() {
  start_ = base_ = Owner().Position();
  span_ = to_ - start_;
  flat_ = glm::length(Vec3(span_.x, 0, span_.z));
  if (plan_.Wanders)
    path_.emplace([&dice = OwnEngine().Dice()] { return dice.Integer(0, 32768); }, start_, to_);
  if (plan_.FaceTravel) FaceAlong(span_);
}

void EffectMover::FaceAlong(Vec3 way) {
  const float length = glm::length(way);
  if (length <= 0) return;
  // What flies looks along its -z.
  Vec3 back = -way / length;
  // A way straight up or down would be parallel to the up vector and leave the turn undefined, so
  // it is tilted slightly towards z.
  if (std::abs(back.y) >= 0.999999f) back = {0, std::copysign(0.999f, back.y), 0.045f};
  Owner().SetRotation(engine::LookRotation(back, {0, 1, 0}));
}

void EffectMover::StepEffects() const {
  if (auto* player = Owner().FindInChildren<EffectPlayer>()) player->StepIfSeen();
}

void EffectMover::OnFrame() {
  StepNow();
}

void EffectMover::StepNow() {
  const engine::Clocks& time = OwnEngine().Time();
  // Whoever calls first in a frame moves it; a later call in the same frame does nothing.
  if (std::exchange(lastFrame_, time.Frame()) == time.Frame()) return;
  const auto seconds = static_cast<float>(time.FrameTime());
  // The frame that uses up the delay doesn't fly yet: 0.05 s at 0.03 s a frame means that the
  // third frame is the first to move.
  if (plan_.StartDelay > 0) {
    plan_.StartDelay -= seconds;
    return StepEffects();
  }
  // Without an answer from the target it flies on to the last known place.
  if (const auto now = target_ ? target_() : std::nullopt) to_ = *now;
  if (path_) {
    if (!StepPath(seconds)) Arrive(to_);
    return;
  }
  const Vec3 before = base_, left = to_ - base_;
  elapsed_ += seconds;
  const float step = std::min(plan_.Speed * seconds, glm::length(left));
  // At speed 100 and 0.02 s the step is 2, so with 1.5 left it is there. Nothing left also counts
  // as there, which keeps `normalize` from a zero vector.
  const bool there = step >= glm::length(left) || elapsed_ >= LongestFlight;
  base_ = there ? to_ : base_ + glm::normalize(left) * step;
  travelled_ += glm::distance(base_, before);
  DropCopies(glm::distance(base_, before));
  // `base_` runs along the line without the arc. Were the offset added to it, the arc would pile
  // up from step to step.
  const Vec3 place = base_ + ArcOffset(), moved = place - Owner().Position();
  Owner().SetPosition(place);
  if (plan_.FaceTravel && plan_.ArcHeight != 0 && glm::length(moved) > 0.1f) FaceAlong(moved);
  StepEffects();
  if (there) Arrive(to_);
}

bool EffectMover::StepPath(float seconds) {
  constexpr float LongestStep = 3;
  path_->End = to_;
  pathMs_ += std::min(seconds, LongestStep) * 1000;
  const int ms = static_cast<int>(pathMs_);
  // The path takes whole milliseconds and the rest is carried over: 16.7 advances 16, and the next
  // 16.7 makes 17.4 and advances 17.
  pathMs_ -= static_cast<float>(ms);
  if (!path_->Advance(ms)) return false;
  Owner().SetPosition(path_->Position());
  StepEffects();
  return true;
}

void EffectMover::DropCopies(float step) {
  if (plan_.PuffSpacing <= 0) return;
  sinceCopy_ += step;
  if (sinceCopy_ <= plan_.PuffSpacing) return;
  // Starting from zero means at most one copy a step: with a spacing of 10, a step of 25 drops
  // one.
  sinceCopy_ = 0;
  if (auto* copy =
          EffectPlayer::PlayEffectOneShot(effects_, plan_.PuffEffect, Owner(), plan_.PuffScale)) {
    copy->Owner().SetParent(nullptr);
    copy->Owner().SetPosition(base_);
  }
}

Vec3 EffectMover::ArcOffset() const {
  constexpr float Least = 0.01f, Highest = 10;
  if (flat_ <= Least || plan_.ArcHeight == 0) return Vec3(0);
  // A flat way of 100 with `ArcHeight` 0.2 is 20 high halfway and back at zero once 100 are
  // travelled. The tilt turns that height towards the side; 90 degrees lays it flat.
  const float gone = std::min(travelled_ / flat_, 1.0f);
  const float height = std::sin(std::numbers::pi_v<float> * gone) * flat_ *
                       std::clamp(plan_.ArcHeight, -Highest, Highest);
  const float tilt = glm::radians(plan_.ArcTilt);
  const Vec3 side(span_.z / flat_, 0, -span_.x / flat_);
  return side * (height * std::sin(tilt)) + Vec3(0, height * std::cos(tilt), 0);
}

void EffectMover::Tell(std::optional<Vec3> at) {
  // Emptied before the call, so each listener hears once: with the place on landing, or with
  // nothing from `OnDestroyed` when the flight was cut short.
  if (const auto landed = std::exchange(Landed, nullptr)) landed(at);
}

void EffectMover::Arrive(Vec3 at) {
  Tell(at);
  if (plan_.ImpactEffect.ends_with(".efp") && !effects_.NoImpact)
    if (auto* impact = EffectPlayer::PlayEffectOneShot(effects_, plan_.ImpactEffect, Owner())) {
      impact->Owner().SetParent(nullptr);
      impact->Owner().SetPosition(at);
      impact->Owner().SetRotation(plan_.ImpactTurn);
    }
  auto* player = Model ? nullptr : Owner().FindInChildren<EffectPlayer>();
  ReleaseTails(player);
  if (player && plan_.EndMode < 0) player->Rest();
  if (!player || plan_.EndMode < 0) return End();
  player->Driven = false;
  engine::Object& effect = player->Owner();
  // Taken off before `End`, which destroys the owner or switches it off and would take the effect
  // along.
  effect.SetParent(nullptr);
  if (plan_.EndMode > 0 && plan_.FadeOut > 0)
    EffectPlayer::EndEffect(&effect);
  else
    player->MakeEffectOneShot();
  End();
}

// What it draws behind it stays in the air and runs to its end.
void EffectMover::ReleaseTails(const EffectPlayer* flown) const {
  for (engine::Object* child : Owner().Children())
    if (auto* tail = child->Find<EffectPlayer>(); tail && tail != flown) {
      child->SetParent(nullptr);
      tail->MakeEffectOneShot();
    }
}

void EffectMover::OnDestroyed() {
  Tell(std::nullopt);
}

}  // namespace render
