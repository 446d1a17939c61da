#pragma once

#include <cstddef>

#include "devtools/staging/stage.h"

namespace net {
struct BuffEnded;
}

namespace devtools {

// Whoever they are on.
void EndStagedBuffs(const Stage& stage, const net::BuffEnded& ended);
// So many buffs on the own character, each a little longer than the one before.
TakeBack StageBuffs(const Stage& stage, std::size_t count);
TakeBack StageBuffTip(const Stage& stage);                     // what the newest of them is
TakeBack StageExperience(const Stage& stage, double percent);  // of the way to the next level
TakeBack StageSpeech(const Stage& stage);                      // over all heads, for a while

void AddFramesStaging(Stage& stage);

}  // namespace devtools
