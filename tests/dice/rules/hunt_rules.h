#pragma once

#include <memory>

#include "dice/rules/hunt_watch.h"

namespace dice {

// Each joins what it judges to the watch, which they share.
using SharedWatch = std::shared_ptr<HuntWatch>;
void JudgeTargets(const SharedWatch& watch);
void JudgeSkills(const SharedWatch& watch);
void JudgeLoot(const SharedWatch& watch);
void JudgeDeaths(const SharedWatch& watch);
void JudgeTrips(const SharedWatch& watch);  // to town

}  // namespace dice
