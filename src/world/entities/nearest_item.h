#pragma once

#include <cstdint>

#include "world/entities/entity_scope.h"

namespace net {
struct PartyInfo;
}

namespace world {

// The nearest thing on the ground within a few steps that one may take: nobody's, one's own, or a
// party member's. 0: there is none.
std::uint32_t FindItemToPickUp(const EntityScope& scope, const net::PartyInfo& party);

}  // namespace world
