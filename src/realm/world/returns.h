#pragma once

#include <optional>

#include "net/records/places.h"
#include "rules/journeys.h"

namespace realm {

// Where somebody can come back to; kept with his character.
struct Returns : rules::Travels {
  std::optional<net::Place> Home;  // he has one as soon as he has joined
};

}  // namespace realm
