#pragma once

#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// A night as a phone beside the bed lives through it: messages, sales, a lost line, and somebody
// dangerous near by. It is told to the journal as the game would tell it.
TakeBack StageNight(const Stage& stage);
// Goes to sleep, with such a night. "oled": in full black; "reply": somebody is being answered;
// "refuse": without the right to it.
TakeBack StageSleep(const Stage& stage, std::string_view how);

void AddSleepStaging(Stage& stage);

}  // namespace devtools
