#pragma once

#include <cstdint>
#include <vector>

namespace realm {

// Caps, coats, trousers and boots by the first number of their set, and a weapon.
inline std::vector<std::uint32_t> Outfit(std::uint32_t set, std::uint32_t weapon) {
  return {set, set + 72, set + 108, set + 144, set + 180, set + 216, weapon};
}

}  // namespace realm
