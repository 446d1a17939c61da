#pragma once

#include <functional>

#include "automation/hunt/hunt_records.h"
#include "devtools/staging/stage.h"

namespace devtools {

// Changes what goes with a hunt for this run; what the player has stored stays.
TakeBack ChangeExtras(const Stage& stage, const std::function<void(automation::MacroExtras&)>& how);

}  // namespace devtools
