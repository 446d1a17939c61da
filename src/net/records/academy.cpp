#include "net/records/academy.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddAcademyRows(OpcodeTable& table) {
  table.Event<AcademyReceived>({0x4986, "AcademyReceived", InWorld});
}

}  // namespace net
