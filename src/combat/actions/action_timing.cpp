/*
 * Reckons in seconds, from the milliseconds of skill rows and the hit times of a motion, when a
 * skill's blows fall and when it ends.
 */
#include "combat/actions/action_timing.h"

#include <algorithm>

#include "gamedata/tables/skill_chain.h"
#include "gamedata/tables/skill_row.h"

namespace combat {

namespace {

constexpr float FirstHit = 0.3f, NextHit = 0.15f;  // where the motion tells none

float Seconds(int milliseconds) {
  return static_cast<float>(milliseconds) / 1000;
}

}  // namespace

ActionTiming SkillActionTiming(const gamedata::SkillRow& skill, float ready,
                               const world::ClipTimes& shot) {
  const int before = skill.PreparationTime + skill.CastTime;
  ActionTiming timing;
  // The row's own times win over the motion: 200 and 800 ms give 1 s, whatever `ready` says.
  timing.ShotTime = before > 0 ? Seconds(before) : ready;
  timing.ImpactTime = timing.ShotTime + SkillHitTime(shot, 0);
  timing.EndTime = timing.ShotTime + std::max(Seconds(skill.ActionTime), shot.Length);
  return timing;
}

float SkillHitTime(const world::ClipTimes& shot, std::size_t number) {
  const auto known = static_cast<std::size_t>(shot.HitCount);
  if (number < known) return shot.Hits[number];
  if (known == 0) return FirstHit + NextHit * static_cast<float>(number);
  // With known hits at 0.4 and 0.7, numbers 2 and 3 fall at 0.85 and 1.0.
  return shot.Hits[known - 1] + NextHit * static_cast<float>(number + 1 - known);
}

ChainTimes TimesOf(const gamedata::SkillChain& chain) {
  ChainTimes times;
  for (const gamedata::SkillRow* step : chain) {
    times.Seconds += Seconds(step->PreparationTime + step->CastTime + step->ActionTime);
    // A step that counts no hits still strikes once.
    times.Hits += std::max(1, step->Hits);
  }
  return times;
}

}  // namespace combat
