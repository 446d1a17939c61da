#include "combat/hits/hit_stop.h"

#include "engine/core/clock.h"

namespace combat {

void HitStop::StartHitStop() {
  constexpr double Slowed = 0.05;
  if (!running_) running_ = {0, time_.Scale()};
  running_->Frame = time_.Frame();
  time_.SetScale(running_->ScaleBefore * Slowed);
}

void HitStop::EndHitStop(bool force) {
  if (!running_ || (!force && time_.Frame() <= running_->Frame)) return;
  time_.SetScale(running_->ScaleBefore);
  running_.reset();
}

}  // namespace combat
