#include "net/packet/packet.h"

#include <gmock/gmock.h>

namespace net {
namespace {

std::string BodyOf(const Packet& packet) {
  return engine::ToHex(packet.GetBytes());
}

TEST(PacketTest, WritesTextsBehindTheirLength) {
  Packet packet(0x7001);
  packet.WriteAscii("\u20AC");
  packet.WriteAscii("\u0100");
  packet.WriteUnicode("ab");
  packet.WriteUnicode("\U0001F600");
  packet.WriteBool(true);
  EXPECT_EQ(BodyOf(packet),
            "0100800100"
            "3f"
            "020061006200"
            "02003dd800de"
            "01");
  packet.Lock();
  EXPECT_EQ(packet.ReadAscii(), "\u20AC");
  EXPECT_EQ(packet.ReadAscii(), "?");
  EXPECT_EQ(packet.ReadUnicode(), "ab");
  EXPECT_EQ(packet.ReadUnicode(), "\U0001F600");
  EXPECT_EQ(packet.ReadUInt8(), 1);
  EXPECT_EQ(packet.RemainingRead(), 0u);
  EXPECT_THROW(packet.ReadUInt8(), std::out_of_range);
}

TEST(PacketTest, RefusesWhatItCannotCarry) {
  Packet packet(0x7001);
  packet.WriteAscii(std::string(65'535, 'a'));
  auto size = packet.GetBytes().size();
  EXPECT_THAT([&] { packet.WriteAscii(std::string(65'536, 'a')); },
              testing::ThrowsMessage<std::invalid_argument>("string too long"));
  EXPECT_THAT([&] { packet.WriteUnicode(std::string(65'536, 'a')); },
              testing::ThrowsMessage<std::invalid_argument>("string too long"));
  EXPECT_EQ(packet.GetBytes().size(), size);
  EXPECT_THAT([&] { packet.ReadUInt8(); },
              testing::ThrowsMessage<std::logic_error>("Cannot read from an unlocked Packet."));
  packet.Lock();
  EXPECT_THAT([&] { packet.WriteUInt8(1); },
              testing::ThrowsMessage<std::logic_error>("Cannot write to a locked Packet."));

  auto both = testing::ThrowsMessage<std::invalid_argument>(
      "[Packet] Packets cannot both be massive and encrypted!");
  EXPECT_THAT([] { Packet(0x7001, true, true); }, both);
  EXPECT_THAT([] { Packet(0x7001, true).SetMassive(true); }, both);
}

TEST(PacketTest, ACopyReadsFromItsOwnStart) {
  Packet packet(0x7021, true);
  packet.WriteUInt8Array(engine::AsBytes("hello"));
  EXPECT_EQ(packet.ToString(), "[0x7021 E] 5 bytes");
  packet.Lock();
  packet.ReadUInt16();
  Packet copy = packet;
  EXPECT_EQ(copy.ReadUInt8(), 'h');
  EXPECT_EQ(packet.ReadUInt8(), 'l');
}

}  // namespace
}  // namespace net
