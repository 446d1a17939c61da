#include "net/records/friends.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddFriendRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 19;
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<AskFriend>(request(0x7302, "AskFriend"));
  table.Request<AnswerFriend>(request(0x8901, "AnswerFriend"));
  table.Event<FriendRequestResult>({0xB302, "FriendRequestResult", InWorld});
  table.Event<FriendRequested>({0x4980, "FriendRequested", InWorld});
}

}  // namespace net
