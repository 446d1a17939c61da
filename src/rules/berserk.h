#pragma once

#include <chrono>
#include <cstdint>

// Whoever has a full gauge may go berserk, for a while.
namespace rules {

inline constexpr std::uint8_t FullGauge = 5;
inline constexpr std::chrono::seconds BerserkLength{60};
inline constexpr int BerserkStrength = 150;  // % of his usual one

}  // namespace rules
