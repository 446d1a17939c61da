#pragma once

#include "realm/world/places.h"
#include "rules/journeys.h"

namespace realm {

// Where somebody can come back to; kept with his character.
struct Returns : rules::Travels {
  net::Place Home = TownSquare;
};

}  // namespace realm
