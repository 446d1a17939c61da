#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// So many others are in the party of the own character, up to seven; the second one leads it.
TakeBack StageParty(const Stage& stage, int others);

void AddPartyStaging(Stage& stage);

}  // namespace devtools
