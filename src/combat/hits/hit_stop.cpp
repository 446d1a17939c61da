#include "combat/hits/hit_stop.h"

#include "engine/core/clock.h"

namespace combat {

void HitStop::StartHitStop() {
  constexpr double Slowed = 0.05;
  // One that ended in this frame still slows it.
  if (!running_ && endedIn_ != time_.Frame()) scaleBefore_ = time_.Scale();
  running_ = time_.Frame();
  time_.SetScale(scaleBefore_ * Slowed);
}

void HitStop::EndHitStop(bool force) {
  if (!running_ || (!force && time_.Frame() <= *running_)) return;
  time_.SetScale(scaleBefore_);
  running_.reset();
  endedIn_ = time_.Frame();
}

}  // namespace combat
