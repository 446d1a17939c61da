#include "engine/core/frame_pacing.h"

#include <algorithm>

namespace engine {

double FramePacing::Pause(double now, bool syncs) {
  double period = 1 / refresh_.PerSecond();
  if (syncCount_ > 0)
    // A driver may ignore the wish to sync; then this keeps the frames from spinning.
    period *= syncCount_ * (syncs ? 0.9 : 1);
  else if (targetRate_ > 0)
    period = 1.0 / targetRate_;
  // Frames stand in one even row; one that comes too late begins a new row, so none hurries after.
  next_ = std::clamp(next_ + period, now, now + period);
  return next_ - now;
}

}  // namespace engine
