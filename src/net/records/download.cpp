/*
 * Enters the download server's messages in the opcode table, valid in any state.
 */
#include "net/records/download.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddDownloadRows(OpcodeTable& table) {
  using enum ServerKind;
  // Identity's opcode under a type of its own, which gives Download its own row.
  table.Event<DownloadIdentity>({Identity::Opcode, "DownloadIdentity", AnyState, Download});
  table.Request<FileRequest>({0x6004, "FileRequest", AnyState, Download});
  table.Event<FileData>({0x1001, "FileData", AnyState, Download});
  table.Event<FileEnd>({0xA004, "FileEnd", AnyState, Download});
}

}  // namespace net
