/*
 * Enters the messages about capes and country flags in the opcode table.
 */
#include "net/records/capes.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddCapeRows(OpcodeTable& table) {
  table.Request<SetCape>({0x811D, "SetCape", InWorld});
  table.Event<CapeAnswer>({0x411D, "CapeAnswer", InWorld});
  // This row and the next two name no state and so take the row's default.
  table.Event<ChangeStarted>({0x3041, "ChangeStarted"});
  table.Event<ChangeResult>({0x3042, "ChangeResult"});
  table.Event<CapeChanged>({0xB516, "CapeChanged"});
  table.Request<AskFlags>({0x811E, "AskFlags", InWorld});
  table.Event<FlagsTold>({0x411E, "FlagsTold", InWorld});
}

}  // namespace net
