#pragma once

#include <algorithm>

namespace login {

// Darkens the stage while it changes.
class StageFade {
 public:
  static constexpr double OutTime = 0.25, InTime = 0.5;
  static constexpr double LongestWait = 8;  // for a land that comes slowly

  bool Running() const { return timer_ >= 0; }
  // False when it is getting dark already.
  bool Begin(double hold = 0) {
    if (Running() && !fadingIn_) return false;
    timer_ = waited_ = 0;
    hold_ = hold;
    fadingIn_ = false;
    return true;
  }
  // From darkness, as soon as there is something to see.
  void Open() {
    timer_ = waited_ = 0;
    fadingIn_ = true;
  }
  void Stop() { timer_ = -1; }
  // True once, in the dark and when what comes is `prepared`: now the stage may change. It stays
  // dark until `stands`.
  bool Step(double frameTime, bool stands = true, bool prepared = true) {
    if (!Running()) return false;
    if (fadingIn_ && timer_ == 0 && !stands && Wait(frameTime)) return false;
    timer_ += timer_ == 0 ? std::min(frameTime, LongestStep) : frameTime;
    if (fadingIn_) {
      if (timer_ >= InTime) Stop();
      return false;
    }
    if (timer_ < hold_ + OutTime || (!prepared && Wait(frameTime))) return false;
    Open();
    return true;
  }
  float Opacity() const {
    if (!Running()) return 0;
    const double dark = fadingIn_ ? 1 - timer_ / InTime : timer_ / OutTime;
    return static_cast<float>(std::clamp(dark, 0.0, 1.0));
  }
  // Of the whole screen: what stands before a stage that comes slowly can be used meanwhile.
  float ScreenOpacity() const {
    if (!Running()) return 0;
    const double dark = fadingIn_ ? 1 - (waited_ + timer_) / InTime : timer_ / OutTime;
    return static_cast<float>(std::clamp(dark, 0.0, 1.0));
  }

 private:
  bool Wait(double frameTime) {
    if (waited_ >= LongestWait) return false;
    waited_ += std::min(frameTime, LongestStep);  // slow frames build no more than others
    return true;
  }

  static constexpr double LongestStep = 0.1;  // of the first frame, which is often a slow one
  double timer_ = -1, hold_ = 0, waited_ = 0;
  bool fadingIn_ = false;
};

}  // namespace login
