#include "net/records/fortress.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddFortressRows(OpcodeTable& table) {
  table.Event<FortressWar>({0x385F, "FortressWar", InWorld});
  table.Event<FortressSides>({0x4C82, "FortressSides", InWorld});
}

}  // namespace net
