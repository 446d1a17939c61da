#pragma once

#include <algorithm>

namespace login {

// Darkens the stage while its characters change.
class StageFade {
 public:
  static constexpr double OutTime = 0.25, InTime = 0.5;

  bool Running() const { return timer_ >= 0; }
  void Begin(double hold) {
    if (Running() && !fadingIn_) return;
    timer_ = 0;
    hold_ = hold;
    fadingIn_ = false;
  }
  void Stop() { timer_ = -1; }
  // True once, in the dark: now the characters may change.
  bool Step(double frameTime) {
    if (!Running()) return false;
    timer_ += frameTime;
    if (fadingIn_) {
      if (timer_ >= InTime) Stop();
      return false;
    }
    if (timer_ < hold_ + OutTime) return false;
    timer_ = 0;
    fadingIn_ = true;
    return true;
  }
  float Opacity() const {
    if (!Running()) return 0;
    const double dark = fadingIn_ ? 1 - timer_ / InTime : timer_ / OutTime;
    return static_cast<float>(std::clamp(dark, 0.0, 1.0));
  }

 private:
  double timer_ = -1, hold_ = 0;
  bool fadingIn_ = false;
};

}  // namespace login
