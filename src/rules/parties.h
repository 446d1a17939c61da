#pragma once

#include <cstddef>
#include <cstdint>

namespace net {
struct OwnCharacterState;
struct PartyInfo;
}  // namespace net

// Who may do what in a party, and what its members gain by each other.
namespace rules {

std::size_t MostMembers(const net::PartyInfo& party);
bool IsOwnPartyLeader(const net::OwnCharacterState& own);
// A refusal of the game messages of parties; 0: he may ask somebody, into his party or a new one.
std::uint16_t WhyNoInvitation(const net::OwnCharacterState& own);

// Of what somebody beaten is worth, for each of those who have seen it together: company pays.
std::int64_t ShareOfEach(std::int64_t experience, int learners);

}  // namespace rules
