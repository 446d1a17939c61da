#pragma once

#include "engine/gui/gui.h"

namespace hud {

class HudKit;

// How much more one learns, and for how long; says more of it when it is touched. In frame units.
class ExpBoostBar {
 public:
  explicit ExpBoostBar(HudKit& kit) : kit_(kit) {}

  int Experience = 0, SkillExperience = 0;  // % on top
  double Until = 0, Length = 0;             // real time; seconds

  // Answers how high it is; 0 when it's over.
  float Draw(engine::Gui& gui, engine::Vec2 at);
  void ShowTip() { asked_ = true; }

 private:
  HudKit& kit_;
  bool asked_ = false;
};

}  // namespace hud
