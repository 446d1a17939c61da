#pragma once

#include <string_view>

namespace automation {

class SleepPainter;

// Slide to wake up: whoever lets go too early sees the knob spring back.
class WakeSlider {
 public:
  void Reset() { *this = {}; }
  bool Moves() const { return grab_ >= 0 || position_ > 0; }  // a finger holds it, or it springs
  // True once it was let go near its end. `seconds`: of this frame.
  bool Draw(const SleepPainter& paint, std::string_view label, float seconds);

 private:
  float position_ = 0;  // of the knob, 0 to 1
  float grab_ = -1;     // where on the knob the finger holds it; negative: nowhere
};

}  // namespace automation
