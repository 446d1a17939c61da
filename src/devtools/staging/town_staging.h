#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// Things of many kinds lie around the own character, his own and others'.
TakeBack StageDrops(Stage& stage);
// The own storage opens, full of all kinds of things.
void StageStorage(const Stage& stage);

void AddTownStaging(Stage& stage);

}  // namespace devtools
