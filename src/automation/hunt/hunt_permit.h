#pragma once

#include "automation/hunt/auto_hunt_callbacks.h"

namespace automation {

// Whether something that he has switched on may go on. Says why not when he switches it on, and
// when it may not any more. Whoever has it keeps one.
class HuntPermit {
 public:
  HuntPermit(AutoHuntCallbacks& app, HuntFeature kind) : app_(app), kind_(kind) {}

  bool Ask(bool on);  // in each tick

 private:
  AutoHuntCallbacks& app_;
  HuntFeature kind_;
  bool wasAsked_ = false, wasOn_ = false, ran_ = false;
};

}  // namespace automation
