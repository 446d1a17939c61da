#pragma once

#include "engine/core/clock.h"
#include "engine/phone/phone_layer.h"

namespace automation {

// Shakes the phone once for what several notice at the same time. Owned by the app; main thread
// only.
class PhoneBuzz {
 public:
  PhoneBuzz(engine::PhoneLayer& phone, const engine::Clocks& time) : phone_(phone), time_(time) {}

  void Vibrate() {
    constexpr double Together = 1;  // seconds
    const double now = time_.RealTime();
    if (now < last_ + Together) return;
    last_ = now;
    phone_.Vibrate();
  }

 private:
  engine::PhoneLayer& phone_;
  const engine::Clocks& time_;
  double last_ = -1e9;
};

}  // namespace automation
