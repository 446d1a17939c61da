#pragma once

#include <cstdint>

#include "devtools/staging/stage.h"

namespace devtools {

// As the server says it: 2 and 40 is heavy rain, 3 and 20 light snow.
TakeBack StageWeather(const Stage& stage, std::uint8_t kind, std::uint8_t strength);

void AddWorldStaging(Stage& stage);

}  // namespace devtools
