#pragma once

#include <string>

#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

// What "-fakequest" does once there are quests: "talk", "reward", "autopick:53" and so on.
engine::Routine PickQuestReward(Stage& stage, std::string value);
void AddQuestWalkStaging(Stage& stage);

}  // namespace devtools
