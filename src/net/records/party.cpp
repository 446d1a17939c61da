/*
 * Enters the messages of parties into the opcode table and keeps the member list in step with
 * single changes. ApplyChange finds the member by MemberId and copies only what the kind of change
 * carries.
 */
#include "net/records/party.h"

#include <algorithm>

#include "net/session/opcode_rows.h"

namespace net {

void AddPartyRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 2;
  // Gives the four requests the same state, server kind and category, so that only opcode and name
  // differ.
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<FormParty>(request(0x7060, "FormParty"));
  table.Request<LeaveParty>(request(0x7061, "LeaveParty"));
  table.Request<InviteToParty>(request(0x7062, "InviteToParty"));
  table.Request<ExpelFromParty>(request(0x7063, "ExpelFromParty"));
  table.Event<PartyRequestAnswer>({0xB060, "PartyRequestAnswer", InWorld});
  table.Event<PartyInviteFailed>({0xB067, "PartyInviteFailed", InWorld});
  table.Event<PartyReceived>({0x4780, "PartyReceived", InWorld});
  table.Event<PartyMemberChanged>({0x4781, "PartyMemberChanged", InWorld});
  table.Event<PartyNotice>({0x4782, "PartyNotice", InWorld});
  table.Event<PartyItemRecord>({0x4382, "PartyItem", InWorld});
}

void ApplyChange(PartyInfo& party, const PartyMemberChanged& change) {
  using enum PartyMemberChanged::Change;
  const PartyMember& now = change.Member;
  const auto member = std::ranges::find(party.Members, now.MemberId, &PartyMember::MemberId);
  // Only Whole can add somebody. Other changes for an unknown id are dropped, even Leads, so
  // LeaderId is not set to a stranger.
  if (member == party.Members.end()) {
    if (change.What == Whole) party.Members.push_back(now);
    return;
  }
  switch (change.What) {
    case Whole:
      *member = now;
      break;
    case Left:
    case Expelled:
      // The iterator is invalid after this. InParty and LeaderId stay as they are, even when the
      // leader goes.
      party.Members.erase(member);
      break;
    case Gauges:
      // Just these fields came with the message; copying all of now would blank his name and
      // place.
      member->Hp = now.Hp;
      member->Mp = now.Mp;
      member->Dead = now.Dead;
      break;
    case Place:
      member->Position = now.Position;
      member->WorldId = now.WorldId;
      break;
    case Leads:
      party.LeaderId = now.MemberId;
      break;
    case Level:
      member->Level = now.Level;
      break;
  }
}

}  // namespace net
