/*
 * Enters the server's notices and texts into the opcode table, all as events of the InWorld state.
 */
#include "net/records/messages.h"

#include "net/records/letters.h"
#include "net/session/opcode_rows.h"

namespace net {

void AddMessageRows(OpcodeTable& table) {
  table.Event<CodedMessage>({0x4680, "CodedMessage", InWorld});
  table.Event<TextMessage>({0x4681, "TextMessage", InWorld});
  table.Event<ServerText>({0x4682, "ServerText", InWorld});
  table.Event<SystemText>({0x4683, "SystemText", InWorld});
  table.Event<NumberNotice>({0x4684, "NumberNotice", InWorld});
  table.Event<CodedNotice>({0x4685, "CodedNotice", InWorld});
  // The row's name is not the type's here, so a search for one will not find the other.
  table.Event<UniqueMonsterNotice>({0x300C, "UniqueNotice", InWorld});
  table.Event<NpcMessage>({0x4687, "NpcMessage", InWorld});
  table.Event<LetterArrived>({0x4688, "LetterArrived", InWorld});
}

}  // namespace net
