#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// Somebody made up lays things before the own character, who does the same.
TakeBack StageExchange(const Stage& stage);

void AddExchangeStaging(Stage& stage);

}  // namespace devtools
