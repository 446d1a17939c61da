#pragma once

#include <array>
#include <functional>

#include "hud/layout/hud_fade.h"

namespace hud {

// Five points that fill one by one. When berserk begins, they burn down over its time. Knows no
// pictures; `now` is real time.
class BerserkGauge {
 public:
  static constexpr int Points = 5;

  struct Length {
    int ByServer = -1;  // seconds; 0: until the server ends it; negative: nobody knows
    int Extra = 0;      // beyond the usual ones
    float Staged = -1;  // above 0: in place of all that
  };
  struct Point {
    bool Lit = false, Burns = false;
    HudFade Light = SteadyHudFade(1), Ember = SteadyHudFade(1);
    int Offset = 0;  // of its pictures against the others'
  };

  // `dice` answers from 0 to below its argument.
  void Update(int count, bool berserk, const Length& length, double now,
              const std::function<int(int)>& dice);
  void Forget() { *this = {}; }

  bool IsFull() const { return full_; }
  bool IsBurning() const { return burning_; }
  double BurnsSince() const { return since_; }
  float GlowAt(double now) const { return glow_.At(now); }
  const std::array<Point, Points>& All() const { return points_; }

 private:
  void Show(int count);
  void Begin(const Length& length, double now, const std::function<int(int)>& dice);
  void PutOutNext(double at);

  std::array<Point, Points> points_;
  HudFade glow_ = SteadyHudFade(0);
  bool full_ = false, burning_ = false, wasBerserk_ = false;
  bool untilServerEnds_ = false;
  int count_ = -1, putOut_ = 0;
  double since_ = 0, next_ = 0, step_ = 0;
  double calmSince_ = -1;     // the server says it is over; negative: it isn't
  double emptiedSince_ = -1;  // berserk is to follow; negative: it wasn't emptied
};

}  // namespace hud
