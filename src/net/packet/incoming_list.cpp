/*
 * Turns a written list of messages into unlocked packets, entry by entry, and gives up the whole
 * list at the first entry that can't be read.
 */
#include "net/packet/incoming_list.h"

#include "engine/platform/hex_numbers.h"

namespace net {
namespace {

std::optional<Packet> ReadMessage(std::string_view entry) {
  const auto colon = entry.find(':');
  const auto opcode = engine::ParseHex<std::uint16_t>(entry.substr(0, colon));
  // Without a colon the whole entry is the opcode and the body text is empty.
  const std::string_view written = colon == entry.npos ? "" : entry.substr(colon + 1);
  const auto body = engine::FromHex(engine::ReplaceAll(written, " ", ""));
  if (!opcode || !body) return std::nullopt;
  return Packet(*opcode, false, false, *body);
}

}  // namespace

std::optional<std::vector<Packet>> ParseFakeIncomingList(std::string_view text) {
  if (text.empty()) return std::nullopt;
  std::vector<Packet> packets;
  for (std::string_view entry : engine::Split(text, ';')) {
    entry = engine::Trim(entry);
    // Lets a list end in a semicolon; ";;" yields an empty list, not none.
    if (entry.empty()) continue;
    auto packet = ReadMessage(entry);
    if (!packet) return std::nullopt;
    packets.push_back(std::move(*packet));
  }
  return packets;
}

}  // namespace net
