#pragma once

#include <chrono>
#include <cstdint>
#include <string_view>

namespace net {
struct OwnCharacterState;
}

// Whoever wears a cape may be attacked by all who wear one of another colour.
namespace rules {

inline constexpr std::uint8_t CapeColors = 5;  // from 1 on; 0: no cape
inline constexpr std::chrono::seconds CapeChange{10};

bool WearsJobSuit(const net::OwnCharacterState& own);

enum class CapeRefusal : std::uint16_t { None, Unknown, Dead, JobSuit, Fighting, Changing };
// What only others know of the wearer.
struct CapeWish {
  std::uint8_t Cape = 0;
  bool Fights = false, Changes = false;
};
CapeRefusal WhyNoCape(const net::OwnCharacterState& own, const CapeWish& wish);
std::string_view TextKeyOf(CapeRefusal refusal);  // empty: nothing to say

}  // namespace rules
