/*
 * Enters the messages about buffs, premium tickets and spirits in the opcode table, each bound to
 * its record type and valid InWorld.
 */
#include "net/records/buffs.h"

#include "net/guard/guard_rows.h"
#include "net/session/opcode_rows.h"

namespace net {

void AddBuffRows(OpcodeTable& table) {
  table.Event<BuffBegan>({0xB0BD, "BuffBegan", InWorld});
  table.Event<BuffTime>({0x4281, "BuffTime", InWorld});
  table.Event<BuffEnded>({0x4282, "BuffEnded", InWorld});
  table.Event<TimedOwnBuff>({0x4283, "TimedOwnBuff", InWorld});
  table.Event<BuffValue>({0x4284, "BuffValue", InWorld});
  table.Event<HawkAttack>({0x4285, "HawkAttack", InWorld});
  table.Event<SetItemBuff>({0x4286, "SetItemBuff", InWorld});
  table.Event<PremiumBegan>({0x3159, "PremiumBegan", InWorld});
  table.Event<WorldBuffs>(GuardRow(171, 1, "WorldBuffs", InWorld));
  table.Event<SpiritResult>({0x4383, "SpiritResult", InWorld});
  table.Event<PremiumState>({0x3206, "PremiumState", InWorld});
  // One opcode serves both directions with different bodies: the event carries a RefId between
  // Category and State, the request doesn't, so the two types can't stand in for each other.
  table.Event<PremiumToggled>({0x34BF, "PremiumToggled", InWorld});
  table.Request<TogglePremium>({0x34BF, "TogglePremium", InWorld});
  table.Request<CancelBuff>({0x8205, "CancelBuff", InWorld});
}

}  // namespace net
