#pragma once

#include <string>

#include "devtools/staging/stage.h"

namespace devtools {

TakeBack StagePremiumBuffs(const Stage& stage, bool paused);  // two tickets, and a third's skill
// "24409+3@600": he wears this spirit, with a plus and so many seconds left. Nothing happens when
// it is none.
TakeBack StageSpirit(const Stage& stage, std::string_view which);

void AddBuffStaging(Stage& stage);

}  // namespace devtools
