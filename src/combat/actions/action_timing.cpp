#include "combat/actions/action_timing.h"

#include <algorithm>
#include <array>

#include "gamedata/tables/skill_row.h"

namespace combat {

namespace {

constexpr float FirstHit = 0.3f, NextHit = 0.15f;  // where the motion tells none

float Seconds(int milliseconds) {
  return static_cast<float>(milliseconds) / 1000;
}

}  // namespace

ActionTiming SkillActionTiming(const gamedata::SkillRow& skill, const ShotMotion& motion) {
  ActionTiming timing;
  timing.ShotTime = Seconds(skill.PreparationTime + skill.CastTime);
  timing.ImpactTime =
      timing.ShotTime + (motion.HitTimes.empty() ? FirstHit : motion.HitTimes.front());
  timing.EndTime = timing.ShotTime + std::max(Seconds(skill.ActionTime), motion.Length);
  return timing;
}

float SkillHitTime(const ActionTiming& timing, const ShotMotion& motion, std::size_t number) {
  const std::size_t known = motion.HitTimes.size();
  if (number < known) return timing.ShotTime + motion.HitTimes[number];
  const float last = known == 0 ? timing.ImpactTime : timing.ShotTime + motion.HitTimes.back();
  return last + NextHit * static_cast<float>(known == 0 ? number : number + 1 - known);
}

SkillChain ChainOf(const gamedata::SkillRow& skill, const FindSkill& find) {
  constexpr std::size_t Longest = 16;
  std::array<const gamedata::SkillRow*, Longest> steps{};
  SkillChain chain;
  std::size_t count = 0;
  for (const auto* step = &skill; step && count < Longest; step = find(step->NextInChain)) {
    if (std::ranges::find(steps, step) != steps.end()) break;
    steps[count++] = step;
    chain.Seconds += Seconds(step->PreparationTime + step->CastTime + step->ActionTime);
    chain.Hits += std::max(1, step->Hits);
    if (step->NextInChain == 0) break;
  }
  return chain;
}

}  // namespace combat
