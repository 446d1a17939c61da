/*
 * Ties each fortress message type to its opcode; the four events carry InWorld, while the two
 * requests leave that column at the row's default.
 */
#include "net/records/fortress.h"

#include "net/records/fortress_desk.h"
#include "net/session/opcode_rows.h"

namespace net {

void AddFortressRows(OpcodeTable& table) {
  table.Event<FortressWar>({0x385F, "FortressWar", InWorld});
  table.Request<ChooseAtFortress>({0x840B, "ChooseAtFortress"});
  table.Request<OrderFromForge>({0x840C, "OrderFromForge"});
  table.Event<FortressContext>({0x4C80, "FortressContext", InWorld});
  table.Event<FortressNotice>({0x4C81, "FortressNotice", InWorld});
  table.Event<FortressSides>({0x4C82, "FortressSides", InWorld});
}

}  // namespace net
