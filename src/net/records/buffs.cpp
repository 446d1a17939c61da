#include "net/records/buffs.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddBuffRows(OpcodeTable& table) {
  table.Event<BuffBegan>({0xB0BD, "BuffBegan", InWorld});
  table.Event<BuffTime>({0x4281, "BuffTime", InWorld});
  table.Event<BuffEnded>({0x4282, "BuffEnded", InWorld});
  table.Event<PremiumState>({0x3206, "PremiumState", InWorld});
  table.Request<CancelBuff>({0x8205, "CancelBuff", InWorld});
}

}  // namespace net
