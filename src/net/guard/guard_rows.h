#pragma once

#include "net/guard/guard_packet.h"
#include "net/session/opcode_rows.h"

namespace net {

// A row of one of the guard's messages, for the files that add them.
inline OpcodeRow GuardRow(std::uint8_t type, std::uint8_t operation, std::string_view name,
                          StateSet states) {
  OpcodeRow row{GuardOpcode, name, states, ServerKind::Agent, RowMark::Private};
  row.Guard = GuardKey(type, operation);
  return row;
}

}  // namespace net
