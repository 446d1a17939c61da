/*
 * Picks the clip the own body shows, and locks it while an action, a fall or sitting down lasts.
 * Requests start a clip and set an end time; Step starts a due second clip, waits for the locks,
 * then gets up, sits or shows the gait. poseUntil_ is no lock: it guards a clip only while the
 * body stands, and walking cuts it short. A change between dead and alive clears all these times.
 */
#include "world/player/player_stance.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/log.h"
#include "world/body/body_model.h"

namespace world {

namespace {

constexpr float Fade = 0.2f, WalkFade = 0.1f;

}  // namespace

bool PlayerStance::Locked(double now) const {
  return dead_ || now < std::max({actionUntil_, castUntil_, sitUntil_});
}

bool PlayerStance::Play(ClipId clip, float fade) {
  return body_->HasClip(clip) && body_->PlayClipWithFade(clip, fade);
}

void PlayerStance::Rise(double now) {
  if (Play(ClipId::GetUp, Fade)) poseUntil_ = now + body_->ClipLength(ClipId::GetUp, ClipId::Stand);
}

void PlayerStance::Step(Gait gait, double now) {
  if (dead_) return;
  // Comes before the locks, as it may fall due while the action still holds.
  if (second_ && now >= secondFrom_) Play(*std::exchange(second_, std::nullopt), Fade);
  if (now < std::max({actionUntil_, castUntil_, sitUntil_})) return;
  // Above 0 here only when a fall has run out; zeroing it makes him rise once.
  if (std::exchange(castUntil_, 0) > 0) Rise(now);
  if (gait == Gait::Stands && now < poseUntil_) return;
  poseUntil_ = 0;
  if (sits_) {
    if (!body_->IsPlaying(ClipId::Seated)) Play(ClipId::Seated, Fade);
    return;
  }
  Move(gait, now);
}

void PlayerStance::Move(Gait gait, double now) {
  const bool stands = gait == Gait::Stands;
  ClipId clip = stands ? ClipId::Idle : gait == Gait::Walks ? ClipId::Walk : ClipId::Run;
  if (!body_->HasClip(clip)) clip = stands ? ClipId::Stand : ClipId::Walk;
  const bool begins = std::exchange(gait_, gait) != gait;
  if (body_->IsPlaying(clip)) return;
  if (!begins && gait == Gait::Runs && body_->HasClip(clip) && now >= lostLogged_ + 1) {
    lostLogged_ = now;
    engine::Log(fmt::format("[Tornvale] Run clip lost while running (shown {}): played again",
                            body_->CurrentClipName()));
  }
  body_->PlayClipWithFade(clip, clip == ClipId::Walk ? WalkFade : Fade);
}

void PlayerStance::PlayTimedAction(const TimedAction& action, double now) {
  if (dead_) return;
  actionUntil_ = now + action.Seconds;
  second_ = action.Second;
  secondFrom_ = now;
  if (!action.Plays) return;
  // A clip started at 10 and 1.2 s long puts the second at 11.2. If it can't be played, the second
  // is due at once.
  if (Play(action.Clip, Fade)) secondFrom_ += body_->ClipLength(action.Clip, ClipId::Attack);
}

void PlayerStance::StartCastLock(double seconds, double now) {
  if (dead_) return;
  // The latest lock wins in Step, so a longer action left over would outlast the fall.
  actionUntil_ = 0;
  second_.reset();
  castUntil_ = now + seconds;
  Play(ClipId::Fall, Fade);
}

void PlayerStance::EndActionLock() {
  actionUntil_ = 0;
  second_.reset();
}

void PlayerStance::Flinch(double now) {
  if (Locked(now) || sits_ || gait_ != Gait::Stands) return;
  if (Play(ClipId::Hit, Fade)) poseUntil_ = now + body_->ClipLength(ClipId::Hit, ClipId::Hit);
}

void PlayerStance::SetSitting(bool sits, bool animate, double now) {
  if (dead_ || std::exchange(sits_, sits) == sits || !animate) return;
  const ClipId clip = sits ? ClipId::SitDown : ClipId::StandUp;
  if (Play(clip, Fade)) sitUntil_ = now + body_->ClipLength(clip, ClipId::SitDown);
}

void PlayerStance::SetDeadState(bool dead, bool lying, bool instant, double now) {
  if (std::exchange(dead_, dead) == dead) return;
  sits_ = false;
  second_.reset();
  actionUntil_ = castUntil_ = sitUntil_ = poseUntil_ = 0;
  if (!dead) return Rise(now);
  for (const ClipId clip : {ClipId::Fall, ClipId::Lie, ClipId::KnockedBack})
    lying = lying || body_->IsPlaying(clip);
  const float fade = instant ? 0 : Fade;
  // Already on the ground, he doesn't fall again; Death also steps in where Down can't be played.
  if (!lying || !Play(ClipId::Down, fade)) Play(ClipId::Death, fade);
}

}  // namespace world
