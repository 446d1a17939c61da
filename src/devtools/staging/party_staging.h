#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// So many made-up people are in the party of the own character, up to seven, and stand around him.
// Nothing while a server is there: that has parties of its own.
TakeBack StageParty(const Stage& stage, int others);

void AddPartyStaging(Stage& stage);

}  // namespace devtools
