#pragma once

#include <cstddef>

#include "world/body/clip_id.h"

namespace gamedata {
class SkillChain;
struct SkillRow;
}  // namespace gamedata

namespace combat {

// How long a skill takes and when it strikes, from its start on; seconds.
struct ActionTiming {
  float ShotTime = 0;    // its blows begin
  float ImpactTime = 0;  // the first one falls
  float EndTime = 0;
};
// `ready`: how long the motion before the blows takes, for skills that don't say it themselves.
ActionTiming SkillActionTiming(const gamedata::SkillRow& skill, float ready,
                               const world::ClipTimes& shot);

// When the `number`-th blow falls after `ShotTime`, from 0 on. Those that the motion doesn't know
// follow each other.
float SkillHitTime(const world::ClipTimes& shot, std::size_t number);

// Of the skill and all that follow it in its chain.
struct ChainTimes {
  float Seconds = 0;
  int Hits = 0;
};
ChainTimes TimesOf(const gamedata::SkillChain& chain);

}  // namespace combat
