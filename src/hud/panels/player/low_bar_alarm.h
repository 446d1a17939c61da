#pragma once

namespace hud {

// Whether a bar runs low, and the one moment in which that should be heard.
class LowBarAlarm {
 public:
  // A fraction of 0 is not low: whoever is dead needs no warning. True once for each drop.
  bool Follow(float fraction) {
    constexpr float Low = 0.3f;
    const bool was = low_;
    low_ = fraction > 0 && fraction < Low;
    return low_ && !was;
  }
  bool IsLow() const { return low_; }

 private:
  bool low_ = false;
};

}  // namespace hud
