#pragma once

namespace login {

// The last tap on a figure.
struct TapTracker {
  int Index = -1;
  double Time = 0;  // ms
};

// Whether this tap is the second of a pair: on the same figure, 80 to 450 ms after the first.
// Anything quicker is a bouncing finger.
inline bool IsDoubleTap(TapTracker& tracker, bool enabled, int index, double now) {
  if (!enabled || index < 0) {
    tracker = {};
    return false;
  }
  const double gap = now - tracker.Time;
  const bool pair = index == tracker.Index && gap >= 80 && gap <= 450;
  tracker = pair ? TapTracker{} : TapTracker{index, now};
  return pair;
}

}  // namespace login
