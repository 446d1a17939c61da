#pragma once

#include "sample/files/skins/painting.h"

namespace sample {

Paintings ItemIcons();
Paintings DeedIcons();  // skills, actions, states and what the notices show
Paintings FlagIcons();

}  // namespace sample
