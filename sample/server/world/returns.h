#pragma once

#include "rules/journeys.h"
#include "sample/server/world/places.h"

namespace sample {

// Where somebody can come back to; kept with his character.
struct Returns : rules::Travels {
  net::Place Home = TownSquare;
};

}  // namespace sample
