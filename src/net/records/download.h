#pragma once

#include <cstdint>

#include "engine/platform/bytes.h"
#include "net/records/identity.h"

// What the download server of an update says. The update itself is the gateway's `PatchInfo`.
namespace net {

struct DownloadIdentity : Identity {};

struct FileRequest {
  std::uint32_t Id = 0;
  void Fields(auto& f) {
    f("Id", Id);
    f.Constant(std::uint32_t{0});
  }
};

// The next bytes of the file asked for.
struct FileData {
  engine::Bytes Bytes;
  void Fields(auto& f) { f.Rest("Bytes", Bytes); }
};

struct FileEnd {
  std::uint8_t Result = 1, Reason = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result != 1) f("Reason", Reason);
  }
};

}  // namespace net
