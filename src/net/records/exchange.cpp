#include "net/records/exchange.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddExchangeRows(OpcodeTable& table) {
  table.Request<AskExchange>({0x7081, "AskExchange", InWorld});
  table.Event<ExchangeOpened>({0xB081, "ExchangeOpened", InWorld});
  table.Request<CancelExchange>({0x7084, "CancelExchange", InWorld});
}

}  // namespace net
