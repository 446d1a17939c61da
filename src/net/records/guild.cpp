#include "net/records/guild.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddGuildRows(OpcodeTable& table) {
  table.Request<AskCrest>({0x8816, "AskCrest", InWorld});
  table.Event<CrestReceived>({0x4816, "CrestReceived", InWorld});
  table.Request<InviteToGuild>(
      {0x8805, "InviteToGuild", InWorld, ServerKind::Agent, RowMark::None, 16});
  table.Event<GuildReceived>({0x4880, "GuildReceived", InWorld});
  table.Event<GuildMarks>({0x488A, "GuildMarks", InWorld});
}

}  // namespace net
