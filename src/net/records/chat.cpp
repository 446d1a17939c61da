/*
 * Enters the chat messages in the opcode table: two requests that send a line and three events,
 * all valid InWorld.
 */
#include "net/records/chat.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddChatRows(OpcodeTable& table) {
  table.Event<ChatLineReceived>({0x3026, "ChatLineReceived", InWorld});
  table.Event<ChatRestricted>({0x302D, "ChatRestricted", InWorld});
  table.Request<SendChat>({0x8601, "SendChat", InWorld});
  table.Request<SendWholeChat>({0x8602, "SendWholeChat", InWorld});
  table.Event<ChatSent>({0x4601, "ChatSent", InWorld});
}

}  // namespace net
