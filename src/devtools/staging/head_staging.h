#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// Every player in view wears a cape, and the own character too.
void StageCapes(const Stage& stage);
void StageFlags(const Stage& stage);  // of their countries
// The first player in view is in the party, with a pet beside him, and a monster is selected.
void StageParty(Stage& stage);

void AddHeadStaging(Stage& stage);

}  // namespace devtools
