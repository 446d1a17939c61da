#include "net/packet/incoming_list.h"

#include <gtest/gtest.h>

namespace net {
namespace {

std::string Written(std::string_view text) {
  const auto packets = ParseFakeIncomingList(text);
  if (!packets) return "none";
  std::string all;
  for (const Packet& packet : *packets)
    all += std::to_string(packet.Opcode()) + ":" + engine::ToHex(packet.GetBytes()) + ";";
  return all;
}

TEST(IncomingListTest, IsReadWholeOrNotAtAll) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"0x3013:01 02 0A;b021", "12307:01020a;45089:;"},
      {" 0X30a1:0a0B ; ", "12449:0a0b;"},
      {" ; ", ""},
      {"", "none"},
      {"3013:012", "none"},
      {"3013:G1", "none"},
      {"3013:\t01", "none"},
      {"10000", "none"},
      {"b021;:01", "none"},
      {"b021;-1", "none"}};
  for (const auto& [text, packets] : cases) EXPECT_EQ(Written(text), packets) << text;
}

}  // namespace
}  // namespace net
