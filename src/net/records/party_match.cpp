/*
 * Enters the records of the party board in the opcode table: what the player sends as requests,
 * what comes back or comes unasked as events. The answers to 0x7069 through 0x706D keep the low
 * byte under 0xB0, so 0x706C is answered by 0xB06C.
 */
#include "net/records/party_match.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddPartyMatchRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 2;
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<RegisterMatch>(request(0x7069, "RegisterMatch"));
  table.Request<ModifyMatch>(request(0x706A, "ModifyMatch"));
  table.Request<DeleteMatch>(request(0x706B, "DeleteMatch"));
  table.Request<AskMatchPage>(request(0x706C, "AskMatchPage"));
  table.Request<JoinMatch>(request(0x706D, "JoinMatch"));
  // Here the roles are turned: 0x306D brings somebody's wish to join, and this request replies to
  // it.
  table.Request<AnswerMatchJoin>(request(0x306E, "AnswerMatchJoin"));
  table.Event<MatchRegistered>({0xB069, "MatchRegistered", InWorld});
  table.Event<MatchModified>({0xB06A, "MatchModified", InWorld});
  table.Event<MatchDeleted>({0xB06B, "MatchDeleted", InWorld});
  table.Event<MatchPageReceived>({0xB06C, "MatchPageReceived", InWorld});
  table.Event<MatchJoinAnswer>({0xB06D, "MatchJoinAnswer", InWorld});
  table.Event<PartyMatchJoinRequest>({0x306D, "PartyMatchJoinRequest", InWorld});
}

}  // namespace net
