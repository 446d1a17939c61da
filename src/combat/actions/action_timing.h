#pragma once

#include <cstddef>
#include <functional>
#include <span>

namespace gamedata {
struct SkillRow;
}

namespace combat {

// The motion that shows a skill on one body, in seconds.
struct ShotMotion {
  float Length = 0;
  std::span<const float> HitTimes;  // in its clip
};

// How long a skill takes and when it strikes, from its start on; seconds.
struct ActionTiming {
  float ShotTime = 0;    // its blows begin
  float ImpactTime = 0;  // the first one falls
  float EndTime = 0;
};
ActionTiming SkillActionTiming(const gamedata::SkillRow& skill, const ShotMotion& motion);

// When the `number`-th blow falls, from 0 on. Those that the motion doesn't know follow each other.
float SkillHitTime(const ActionTiming& timing, const ShotMotion& motion, std::size_t number);

using FindSkill = std::function<const gamedata::SkillRow*(std::uint32_t id)>;
// Of the skill and all that follow it in its chain; one that leads back ends there.
struct SkillChain {
  float Seconds = 0;
  int Hits = 0;
};
SkillChain ChainOf(const gamedata::SkillRow& skill, const FindSkill& find);

}  // namespace combat
