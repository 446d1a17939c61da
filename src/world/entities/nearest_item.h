#pragma once

#include <cstdint>

#include "world/entities/entity_scope.h"

namespace net {
struct OwnCharacterState;
}

namespace world {

// The nearest thing on the ground within a few steps that one may take. 0: there is none.
std::uint32_t FindItemToPickUp(const EntityScope& scope, const net::OwnCharacterState& own);

}  // namespace world
