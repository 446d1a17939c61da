/*
 * Works out from the party record who leads, who may invite and how many fit in, and shares out
 * experience.
 */
#include "rules/parties.h"

#include <algorithm>

#include "net/records/own_character.h"
#include "net/records/party.h"

namespace rules {

std::size_t MostMembers(const net::PartyInfo& party) {
  if (party.MaxMembers != 0) return party.MaxMembers;
  // Without a limit of its own, a party has one by its kind: 8 if it shares experience, otherwise
  // 4.
  return (party.Kind & net::SharesExperience) != 0 ? 8 : 4;
}

// Whoever has just joined may not know his own number yet.
bool IsOwnPartyLeader(const net::OwnCharacterState& own) {
  const net::PartyInfo& party = *own.Party;
  if (!party.InParty) return false;
  if (party.OwnMemberId != 0) return party.OwnMemberId == party.LeaderId;
  // With his own number still 0, the leader is looked up by number and compared by name.
  const auto leader = std::ranges::find(party.Members, party.LeaderId, &net::PartyMember::MemberId);
  return leader != party.Members.end() && leader->Name == own.Name;
}

std::uint16_t WhyNoInvitation(const net::OwnCharacterState& own) {
  const net::PartyInfo& party = *own.Party;
  if (!party.InParty) return 0;
  if (!IsOwnPartyLeader(own) && (party.Kind & net::AnyoneInvites) == 0) return net::MayNotInvite;
  return party.Members.size() >= MostMembers(party) ? net::PartyIsFull : 0;
}

std::int64_t ShareOfEach(std::int64_t experience, int learners) {
  constexpr int Whole = 5;  // each companion adds one such part
  // Multiplies before it divides, to lose less: 1000 gives 600 each for two and 466 for three.
  // Below two, 0 included, nothing is divided.
  return learners < 2 ? experience : experience * (Whole + learners - 1) / Whole / learners;
}

}  // namespace rules
