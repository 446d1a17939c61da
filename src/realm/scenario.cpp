/*
 * Supplies the default date and log of a scenario, and turns a line of hex text into one packet.
 */
#include "realm/scenario.h"

#include <cstdio>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "net/packet/frame_codec.h"
#include "net/packet/incoming_list.h"

namespace realm {

std::int64_t UnixNow() {
  using namespace std::chrono;
  return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}

void PrintError(const std::string& line) {
  fmt::print(stderr, "{}\n", line);
}

net::Packet ParseMessage(std::string_view text) {
  std::string entry(engine::Trim(text));
  // The list parser wants a colon behind the opcode: "4283 0A 00" becomes "4283:0A 00". Only the
  // first blank or colon is replaced.
  if (const auto blank = entry.find_first_of(" :"); blank != entry.npos) entry[blank] = ':';
  auto packets = net::ParseFakeIncomingList(entry);
  // Text that holds several messages is refused as well.
  if (!packets || packets->size() != 1)
    throw std::invalid_argument("a message is an opcode and a body, in hex");
  net::Packet packet = std::move(packets->front());
  packet.SetMassive(packet.GetBytes().size() > net::FrameRules::MostPayload);
  return packet;
}

}  // namespace realm
