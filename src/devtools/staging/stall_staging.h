#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// "-fakestall own": the own character keeps one, and somebody is inside; "world": somebody else
// does; any other word: he is visited.
void AddStallStaging(Stage& stage);

}  // namespace devtools
