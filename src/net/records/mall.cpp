#include "net/records/mall.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddMallRows(OpcodeTable& table) {
  table.Request<AskBalances>({0x8A40, "AskBalances", InWorld});
  table.Event<MallBalances>({0x4A40, "MallBalances", InWorld});
  table.Event<GainReceived>({0x4A8E, "GainReceived", InWorld});
  table.Request<ItemChest>({0x180C, "ItemChest", InWorld});
  table.Event<ItemChestAnswer>({0x180C, "ItemChestAnswer", InWorld});
}

}  // namespace net
