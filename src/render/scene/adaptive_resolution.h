#pragma once

namespace render {

// Lowers the resolution while frames come late, and raises it again once they have long been in
// time. Knows no clock and no screen.
class AdaptiveResolution {
 public:
  static constexpr int Step = 5, Least = 50;  // per cent

  // Once a frame, with its length and the one that is wanted, in seconds. Answers the per cent to
  // draw with, never more than `chosen`.
  int PercentFor(int chosen, double frame, double wanted);

 private:
  void Judge();

  int below_ = 0;  // the choice, by so much
  double seconds_ = 0;
  int frames_ = 0, late_ = 0;
  double calm_ = 0;       // seconds without late frames
  double needsCalm_ = 4;  // before the next step up
  double sinceRaised_ = 1e9;
};

}  // namespace render
