#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "net/packet/packet.h"

namespace net {

// Messages that somebody has written down, in hex: "0x3013:01 02 0A; b021". None when one of them
// can't be read; a text without any is an error too, one of mere separators holds none.
std::optional<std::vector<Packet>> ParseFakeIncomingList(std::string_view text);

}  // namespace net
