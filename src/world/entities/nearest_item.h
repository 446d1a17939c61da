#pragma once

#include <cstdint>
#include <functional>

#include "world/entities/entity_scope.h"

namespace net {
struct OwnCharacterState;
}

namespace world {

// The nearest thing on the ground within a few steps that one may take, of those that fit. 0: there
// is none.
std::uint32_t FindItemToPickUp(
    const EntityScope& scope, const net::OwnCharacterState& own,
    const std::function<bool(const EntityRecord&)>& fits = [](const auto&) { return true; });

}  // namespace world
