#pragma once

#include <cstdint>
#include <vector>

#include "automation/hunt/auto_hunt_callbacks.h"

namespace automation {

// Asks for one skill at a time, once more when nothing comes of it, and lets it rest for a while
// then. Part of the `AutoHuntEngine`.
class SkillOrder {
 public:
  explicit SkillOrder(AutoHuntCallbacks& app) : app_(app) {}

  void Forget();
  bool IsReady(std::uint32_t skill, double now) const;
  bool Ask(std::uint32_t skill, double now);  // false: refused at once
  // Not answered yet. As long as he comes nearer to his target, an answer may take its time.
  bool Waits(double now, bool comesNearer);
  void Stand(double now) { since_ = now; }  // he can't begin anything now
  void HearBegun() { asked_ = missed_ = 0; }
  void HearRefused(double now);
  void Rest(std::uint32_t skill, double now);

 private:
  struct Resting {
    std::uint32_t Skill;
    double Until;
  };
  AutoHuntCallbacks& app_;
  std::uint32_t asked_ = 0, missed_ = 0;  // 0: for none
  double since_ = 0, last_ = -1;
  std::vector<Resting> rests_;
};

}  // namespace automation
