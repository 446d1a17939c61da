#pragma once

#include <string>
#include <string_view>

#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

// Messages that somebody has written down, "0x3013:01 02;b021", as if a server had said them: some
// seconds after a character has entered the world, and some between them. While a server is there
// nothing is heard.
engine::Routine FeedIncomingPackets(const Stage& stage, std::string list);

// What the log says of a message about things, trade or skills; empty: it is none of them.
std::string PacketLine(const net::Packet& packet, bool sent);

void AddMessageStaging(Stage& stage);

}  // namespace devtools
