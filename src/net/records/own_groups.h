#pragma once

#include <cstdint>
#include <string_view>

// Whom the own character belongs to, as its state says.
namespace net {

struct OwnCharacterState;

bool IsInOwnParty(const OwnCharacterState& own, std::string_view name);
std::uint32_t OwnGuildId(const OwnCharacterState& own);  // 0: none
bool IsAtWarWith(const OwnCharacterState& own, std::string_view guild);

}  // namespace net
