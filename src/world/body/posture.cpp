/*
 * Picks the clip a body shows from a few end times on the game clock, so that a state runs on
 * while there is no body. Acting, falling, sitting down and flinching start a clip and note until
 * when it counts. Step, once a frame, lets these times run out and then falls back to the seated
 * pose or the gait. Use shows the present state on a new body, and death outranks everything until
 * Revive.
 */
#include "world/body/posture.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "world/body/body_model.h"

namespace world {

namespace {

constexpr float Fade = 0.2f, WalkFade = 0.1f;

}  // namespace

bool Posture::Acts() const {
  return !dead_ && time_.Time() < actionUntil_;
}

bool Posture::Lies() const {
  return dead_ || time_.Time() < downUntil_;
}

bool Posture::Locked() const {
  return Lies() || (action_.Holds && Acts()) || time_.Time() < sitUntil_;
}

// Another clip takes over, so the steps that Move meant to skip no longer count and it must look
// again. False without a body or without the clip, on which callers choose another clip or set no
// end time.
bool Posture::Play(ClipId clip, float fade) {
  moves_ = 0;
  return body_ && body_->HasClip(clip) && body_->PlayClipWithFade(clip, fade);
}

bool Posture::PlayEnd(ClipId clip) {
  if (!Play(clip, 0)) return false;
  body_->SkipToEnd();
  return true;
}

// An action begun at 10.0 that meets its body at 10.6 goes on from 0.6 seconds.
void Posture::PlayOn() {
  if (Play(action_.Clip, 0)) body_->SkipTo(static_cast<float>(time_.Time() - actionSince_));
}

float Posture::LengthOf(ClipId clip, ClipId otherwise) const {
  return body_ ? body_->ClipLength(clip, otherwise) : 0;
}

void Posture::Use(BodyModel* body) {
  body_ = body;
  moves_ = 0;
  if (!body_) return;
  if (time_.Time() >= downUntil_) downUntil_ = 0;  // got up while nobody saw it
  // Death is asked first, since Lies is true of the dead as well. Each second clip is for bodies
  // that can't play the first.
  if (dead_)
    (diedLying_ && PlayEnd(ClipId::Down)) || PlayEnd(ClipId::Death);
  else if (Lies())
    PlayEnd(ClipId::Lie) || PlayEnd(ClipId::Fall);
  else if (sits_)
    Play(ClipId::Seated, 0);
  else if (Acts())
    PlayOn();
  else
    Move(std::exchange(gait_, Gait::Stands), false);  // which begins anew on this body
}

void Posture::Rise() {
  if (Play(ClipId::GetUp, Fade)) poseUntil_ = time_.Time() + LengthOf(ClipId::GetUp, ClipId::Stand);
}

void Posture::Step(Gait gait) {
  // The gait is noted all the same, so that Use can begin it on the next body.
  if (dead_ || !body_) {
    gait_ = gait;
    return;
  }
  const double now = time_.Time();
  if (now < downUntil_) {
    if (body_->LastPlayed() == ClipId::Fall && !body_->IsPlaying(ClipId::Fall))
      Play(ClipId::Lie, Fade);
    return;
  }
  // Set to 0 in the same breath, so he gets up once and not in each later step.
  if (std::exchange(downUntil_, 0) > 0) Rise();
  const bool stands = gait == Gait::Stands || gait == Gait::KeepsStall;
  // With neither Holds nor OnTheMove an action goes on only while he stands: the first walking
  // step gets past this and ends it below.
  const bool acts = now < actionUntil_ && (action_.Holds || action_.OnTheMove || stands);
  if (now < sitUntil_ || acts) return;
  actionUntil_ = 0;
  // Getting up and flinching are finished only by somebody who stands; a walk cuts them short.
  if (stands && now < poseUntil_) return;
  poseUntil_ = 0;
  if (sits_) {
    if (!body_->IsPlaying(ClipId::Seated)) Play(ClipId::Seated, Fade);
    return;
  }
  Move(gait);
}

void Posture::Move(Gait gait, bool fades) {
  constexpr std::pair<ClipId, ClipId> Clips[] = {{ClipId::Idle, ClipId::Stand},
                                                 {ClipId::Walk, ClipId::Walk},
                                                 {ClipId::Run, ClipId::Walk},
                                                 {ClipId::Stall, ClipId::Idle}};
  // In a crowd the look at each body is what takes long.
  constexpr int LookAgain = 8;
  // After a look that found the right clip, eight steps with the same gait return here and the
  // ninth looks again. Any Play in between sets the count to 0.
  if (gait == gait_ && moves_ > 0) {
    --moves_;
    return;
  }
  const auto& [wanted, otherwise] = Clips[static_cast<std::size_t>(gait)];
  if (body_->IsPlaying(wanted)) {
    gait_ = gait;
    moves_ = LookAgain;
    return;
  }
  const ClipId clip = body_->HasClip(wanted)      ? wanted
                      : body_->HasClip(otherwise) ? otherwise
                                                  : ClipId::Stand;
  const bool begins = std::exchange(gait_, gait) != gait;
  if (body_->IsPlaying(clip)) {
    moves_ = LookAgain;
    return;
  }
  // Reached with an unchanged gait only when its clip has stopped showing. At most one line a
  // second; the first may come at time 0, as the last one counts as -1.
  if (!begins && gait == Gait::Runs && body_->HasClip(clip) && time_.Time() >= lostLogged_ + 1) {
    lostLogged_ = time_.Time();
    engine::LogGame(fmt::format("Run clip lost while running (shown {}): played again",
                                body_->CurrentClipName()));
  }
  body_->PlayClipWithFade(clip, !fades ? 0 : clip == ClipId::Walk ? WalkFade : Fade);
}

void Posture::Act(const TimedAction& action) {
  // Equal priority replaces: while a 2 is seen, a 1 is dropped and another 2 takes over. Once its
  // time is up, the old priority no longer matters.
  if (Lies() || (Acts() && action.Priority < action_.Priority)) return;
  action_ = action;
  actionSince_ = time_.Time();
  actionUntil_ = actionSince_ + action.Seconds;
  poseUntil_ = sitUntil_ = 0;
  sits_ = false;  // and he stays on his feet
  gait_ = Gait::Stands;
  Play(action.Clip == ClipId::None ? ClipId::Stand : action.Clip, Fade);
}

void Posture::EndAction() {
  actionUntil_ = 0;
}

// An action that holds is covered by Locked already, so Steady matters for the others: begun at 10
// with 0.5, it shrugs off a blow at 10.3 but not one at 10.6.
void Posture::Flinch(ClipId how) {
  const bool steady = Acts() && time_.Time() < actionSince_ + action_.Steady;
  const bool rides = body_ && body_->AttachedTo;  // it would lift him out of the saddle
  if (Locked() || steady || sits_ || rides || gait_ != Gait::Stands) return;
  if (!body_ || !body_->HasClip(how)) how = ClipId::Hit;
  if (Play(how, Fade)) poseUntil_ = time_.Time() + LengthOf(how, how);
}

void Posture::FallFor(double seconds) {
  if (dead_) return;
  actionUntil_ = 0;
  sits_ = false;
  gait_ = Gait::Stands;
  downUntil_ = time_.Time() + seconds;
  Play(ClipId::Fall, Fade);
}

void Posture::Sit(bool sits, bool animate) {
  // The new state is kept even without animation; Step then shows it. Asking for the present state
  // changes nothing.
  if (dead_ || std::exchange(sits_, sits) == sits || !animate) return;
  const ClipId clip = sits ? ClipId::SitDown : ClipId::StandUp;
  if (Play(clip, Fade)) sitUntil_ = time_.Time() + LengthOf(clip, ClipId::SitDown);
}

void Posture::Die(bool lying, bool instant) {
  if (dead_) return;
  // Must come before the lines below: Lies looks at both dead_ and downUntil_, which they change.
  diedLying_ = lying || Lies();
  dead_ = true;
  sits_ = false;
  actionUntil_ = downUntil_ = sitUntil_ = poseUntil_ = 0;
  if (instant) return Use(body_);
  if (!diedLying_ || !Play(ClipId::Down, Fade)) Play(ClipId::Death, Fade);
}

void Posture::Revive() {
  if (std::exchange(dead_, false)) Rise();
}

}  // namespace world
