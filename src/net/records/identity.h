#pragma once

#include <cstdint>
#include <string>

#include "net/records/fields.h"

namespace net {

// Who a side says it is, right after the handshake.
struct Identity {
  static constexpr std::uint16_t Opcode = 0x2001;
  std::string Name = "SR_Client";
  std::uint8_t Flag = 0;
  void Fields(auto& f) {
    f("Name", Name, UpTo(64));
    f("Flag", Flag);
  }
};

}  // namespace net
