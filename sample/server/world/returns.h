#pragma once

#include <optional>

#include "sample/server/world/places.h"

namespace sample {

// Where somebody can come back to; kept with his character.
struct Returns {
  net::Place Home = TownSquare;
  std::optional<net::Place> LastReturn, LastDeath;
};

}  // namespace sample
