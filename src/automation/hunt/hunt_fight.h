#pragma once

#include "automation/hunt/auto_hunt_callbacks.h"
#include "automation/hunt/skill_order.h"

namespace automation {

struct MacroSettings;

// The fight with one monster: strikes it, casts at it, and goes there when nothing comes of that.
// Part of the `AutoHuntEngine`.
class HuntFight {
 public:
  HuntFight(AutoHuntCallbacks& app, SkillOrder& skills) : app_(app), skills_(skills) {}

  std::uint32_t Target() const { return target_; }  // 0: nobody
  void Begin(std::uint32_t target, double now);
  void End();
  void HearHit(double now) { hit_ = idleSince_ = now; }  // he does something to it
  bool HitLately(double now) const;

  // False: it can't be got at.
  bool Step(const HuntSelf& self, const HuntMonster& target, const MacroSettings& settings,
            bool strikes, bool casts, double now);

 private:
  bool ComesNearer(float distance);
  void Approach(const HuntSelf& self, const HuntMonster& target, double now);
  bool CastNext(const HuntMonster& target, const MacroSettings& settings, double now);

  AutoHuntCallbacks& app_;
  SkillOrder& skills_;
  std::uint32_t target_ = 0;
  double began_ = 0, seen_ = 0, hit_ = 0, struck_ = 0, approached_ = 0;  // the last time
  double idleSince_ = 0;  // stands while he comes nearer, or can't do anything
  float nearest_ = 0;
  bool approaches_ = false;
  std::size_t next_ = 0;  // cell, where skills take turns
};

}  // namespace automation
