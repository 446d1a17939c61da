#pragma once

#include "devtools/staging/stage.h"

namespace devtools {

// "-fakestall own": the own character keeps one, and somebody is inside; "world": somebody else
// does; "input": its name is asked for; any other word: she is visited. "-fakestallavatar": he has
// a special stand, and somebody uses one.
void AddStallStaging(Stage& stage);

}  // namespace devtools
