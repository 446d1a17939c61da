#pragma once

#include <array>

#include "automation/hunt/auto_hunt_callbacks.h"
#include "automation/hunt/hunt_records.h"

namespace automation {

// Has the own character get up again, as he has chosen; after too many deaths in town, for good.
// Who looks on sees it coming, and may choose himself. Part of whoever has him act by himself.
class DeathAnswer {
 public:
  explicit DeathAnswer(AutoHuntCallbacks& app) : app_(app) {}

  void Forget();
  bool IsDead() const { return dead_; }
  void Step(ReviveChoice choice, double now);  // while he lies there
  // He lives again. True: that was one death too many.
  bool Rise(double now);

 private:
  static constexpr std::array<double, 3> LongAgo{-1e9, -1e9, -1e9};
  bool TooMany(double now) const;

  AutoHuntCallbacks& app_;
  bool dead_ = false;
  double since_ = 0, asked_ = 0;
  std::array<double, 3> deaths_ = LongAgo;  // the oldest first
};

}  // namespace automation
