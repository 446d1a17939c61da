#pragma once

#include <cstdint>

#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

// What no server says: it stays in the chat's log until that is cleared.
TakeBack StageChatLines(Stage& stage);                   // one of each channel; a speaker comes
void StageChatLanguages(const Stage& stage, int group);  // in many scripts, five a group; 0: all
TakeBack StageChatSilence(const Stage& stage, std::uint8_t seconds);
// A line of each channel, and some seconds later the server has these go: bits 0 to 4.
engine::Routine StageChatCleared(const Stage& stage, std::uint8_t channels);

void AddChatStaging(Stage& stage);

}  // namespace devtools
