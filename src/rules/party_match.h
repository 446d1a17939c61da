#pragma once

#include <cstdint>

namespace net {
struct MatchTerms;
struct OwnCharacterState;
struct PartyInfo;
struct PartyMatchEntry;
}  // namespace net

// Who may look for people on the board, and who may join whom there. Refusals are game messages of
// parties; 0: he may.
namespace rules {

std::uint16_t WhyNoListing(const net::OwnCharacterState& leader, const net::MatchTerms& terms);
std::uint16_t WhyNoMatch(const net::OwnCharacterState& own, const net::PartyMatchEntry& listing);

// By its number, when the party of whoever leads it is full; 0: it stays.
std::uint32_t PartyMatchLineToDelete(const net::PartyInfo& party,
                                     const net::PartyMatchEntry& listing, bool leads);

}  // namespace rules
