#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>

#include "devtools/staging/stage.h"

namespace devtools {

// A buff on the own character; or so many, each a little longer than the one before.
TakeBack StageBuff(const Stage& stage, std::uint32_t skill, std::chrono::milliseconds length);
TakeBack StageBuffs(const Stage& stage, std::size_t count);
TakeBack StageBuffTip(const Stage& stage);                     // what the newest of them is
TakeBack StageExperience(const Stage& stage, double percent);  // of the way to the next level
TakeBack StageSpeech(const Stage& stage);                      // over all heads, for a while

void AddFramesStaging(Stage& stage);

}  // namespace devtools
