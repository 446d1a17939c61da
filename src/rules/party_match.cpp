/*
 * Checks both sides of the board, the leader who lists a party and whoever wants to join it, by
 * the same SuitsJob. The order of the checks decides which refusal is told.
 */
#include "rules/party_match.h"

#include "engine/platform/texts.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/records/party_match.h"
#include "rules/parties.h"

namespace rules {
namespace {

using net::MatchPurpose;

constexpr std::uint8_t Trader = 1, Thief = 2, Hunter = 3;  // suits of jobs

// Trade wants a trader or a hunter and robbery a thief; every other purpose takes anybody.
bool SuitsJob(MatchPurpose purpose, std::uint8_t suit) {
  if (purpose == MatchPurpose::Trade) return suit == Trader || suit == Hunter;
  return purpose != MatchPurpose::Robbery || suit == Thief;
}

}  // namespace

std::uint16_t WhyNoListing(const net::OwnCharacterState& leader, const net::MatchTerms& terms) {
  const net::PartyInfo& party = *leader.Party;
  // Somebody without a party may list as well, so both party checks apply only to those in one.
  if (party.InParty && !IsOwnPartyLeader(leader)) return net::NotTheLeader;
  if (party.InParty && party.Members.size() >= MostMembers(party)) return net::PartyIsFull;
  const std::size_t letters = engine::CountLetters(terms.Title);
  // A purpose beyond All has to be stopped here, since SuitsJob would let anybody through with it.
  if (letters == 0 || letters > net::MatchTerms::LongestTitle || terms.MinLevel > terms.MaxLevel ||
      terms.Purpose > MatchPurpose::All)
    return net::BadListing;
  return SuitsJob(terms.Purpose, leader.JobKind) ? 0 : net::JobNotWanted;
}

std::uint16_t WhyNoMatch(const net::OwnCharacterState& own, const net::PartyMatchEntry& listing) {
  if (own.Party->InParty) return net::InAnotherParty;
  // A limit of 0 means that none is given, and the count isn't checked.
  if (listing.MaxMembers != 0 && listing.Members >= listing.MaxMembers) return net::PartyIsFull;
  // Both ends belong to the range: 10 to 20 takes in levels 10 and 20.
  if (own.Level < listing.MinLevel || own.Level > listing.MaxLevel) return net::LevelNotWanted;
  return SuitsJob(listing.Purpose, own.JobKind) ? 0 : net::JobNotWanted;
}

std::uint32_t PartyMatchLineToDelete(const net::PartyInfo& party,
                                     const net::PartyMatchEntry& listing, bool leads) {
  return leads && party.InParty && party.Members.size() >= MostMembers(party) ? listing.Number : 0;
}

}  // namespace rules
