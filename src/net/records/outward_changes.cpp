/*
 * Enters the changes in how others look, such as size, marks, labels and stall signs, into the
 * opcode table, all as events, since none of them is asked for here.
 */
#include "net/records/outward_changes.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddOutwardChangeRows(OpcodeTable& table) {
  table.Event<CarrierChanged>({0x418A, "CarrierChanged"});
  table.Event<HeadCountdown>({0x418D, "HeadCountdown"});
  table.Event<EntityResized>({0x418E, "EntityResized"});
  table.Event<EntityItemState>({0x418F, "EntityItemState"});
  table.Event<HeadMark>({0x34D2, "HeadMark"});
  table.Event<EntityLabel>({0x4887, "EntityLabel"});
  table.Event<GuildNameChanged>({0x4888, "GuildNameChanged"});
  table.Event<StallSign>({0x4A84, "StallSign"});
}

}  // namespace net
