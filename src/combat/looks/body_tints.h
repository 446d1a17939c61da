#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/core/geometry.h"

namespace combat {

// A colour that a body is bathed in, from the first one to the second and back.
struct PulsingTint {
  engine::Color From, To;
  float HalfSeconds = 1;

  engine::Color At(double seconds) const;
};

// Of an abnormal state, by its bit; null: it has none.
const PulsingTint* TintOfState(int bit);
// As a row of effects has it: "SCT_MAT,255,80,80,255,144,32,500".
std::optional<PulsingTint> TintOfControl(std::string_view control);

}  // namespace combat
