#include "net/records/party.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddPartyRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 2;
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<FormParty>(request(0x7060, "FormParty"));
  table.Request<LeaveParty>(request(0x7061, "LeaveParty"));
  table.Request<InviteToParty>(request(0x7062, "InviteToParty"));
  table.Request<AnswerInvitation>(request(0x3080, "AnswerInvitation"));
  table.Event<Invited>({0x3080, "Invited", InWorld});
  table.Event<PartyRequestAnswer>({0xB060, "PartyRequestAnswer", InWorld});
  table.Event<PartyInviteFailed>({0xB067, "PartyInviteFailed", InWorld});
  table.Event<PartyReceived>({0x4780, "PartyReceived", InWorld});
}

}  // namespace net
