#include "net/packet/packet_security.h"

#include <gmock/gmock.h>

namespace net {
namespace {

const SecurityFlags AllOn = SecurityFlags::FromByte(0x0E);

engine::Bytes Outgoing(PacketSecurity& from) {
  engine::Bytes wire;
  for (auto& packet : from.TransferOutgoing())
    wire.insert(wire.end(), packet.Wire.begin(), packet.Wire.end());
  return wire;
}

// Hands over what both have to say, in pieces of a size, until both are silent.
void Talk(PacketSecurity& a, PacketSecurity& b, std::size_t piece = 1'000'000) {
  bool silent = false;
  while (!silent) {
    silent = true;
    for (auto [from, to] : {std::pair(&a, &b), std::pair(&b, &a)}) {
      auto wire = Outgoing(*from);
      silent &= wire.empty();
      for (std::size_t at = 0; at < wire.size(); at += piece)
        to->Recv(std::span(wire).subspan(at, std::min(piece, wire.size() - at)));
    }
  }
}

Packet Message(std::uint16_t opcode, std::size_t size, bool encrypted = false,
               bool massive = false) {
  Packet packet(opcode, encrypted, massive);
  for (std::size_t i = 0; i < size; ++i) packet.WriteUInt8(static_cast<std::uint8_t>(i * 7));
  return packet;
}

std::vector<std::string> Describe(const std::vector<Packet>& packets) {
  std::vector<std::string> lines;
  for (const auto& packet : packets) lines.push_back(packet.ToString());
  return lines;
}

TEST(PacketSecurityTest, AgreesOnWhateverTheServerOffersAndKeepsTheOrder) {
  for (int flags : {0x0E, 0x0A, 0x06, 0x04, 0x02, 0x01, 0x00}) {
    SCOPED_TRACE(flags);
    PacketSecurity client, server(SecurityFlags::FromByte(static_cast<std::uint8_t>(flags)));
    client.Send(Message(0x7001, 3, true));  // before the handshake: it waits
    client.Send(Message(0x7021, 5));
    Talk(server, client);
    server.Send(Message(0xB021, 9, true));
    Talk(server, client);
    bool cipher = flags & 0x02;
    EXPECT_THAT(Describe(server.TransferIncoming()),
                testing::ElementsAre(cipher ? "[0x2001 E] 12 bytes" : "[0x2001] 12 bytes",
                                     cipher ? "[0x7001 E] 3 bytes" : "[0x7001] 3 bytes",
                                     "[0x7021] 5 bytes"));
    auto received = client.TransferIncoming();
    ASSERT_EQ(received.size(), 1u);
    EXPECT_EQ(received[0].GetBytes(), Message(0xB021, 9).GetBytes());
  }
}

TEST(PacketSecurityTest, JoinsFramesHoweverTheBytesAreCut) {
  for (std::size_t piece = 1; piece <= 40; ++piece) {
    SCOPED_TRACE(piece);
    PacketSecurity client, server(AllOn);
    Talk(server, client, piece);
    server.TransferIncoming();
    for (auto* side : {&client, &server}) {
      side->Send(Message(0x7001, 13, true));
      side->Send(Message(0x7002, 10'000, false, true));
      side->Send(Message(0x7003, 0));
    }
    Talk(server, client, piece);
    for (auto* side : {&client, &server}) {
      auto packets = side->TransferIncoming();
      ASSERT_THAT(Describe(packets),
                  testing::ElementsAre("[0x7001 E] 13 bytes", "[0x7002 M] 10000 bytes",
                                       "[0x7003] 0 bytes"));
      EXPECT_EQ(packets[1].GetBytes(), Message(0x7002, 10'000).GetBytes());
    }
  }
}

// A server that switches nothing on: what follows is plain.
PacketSecurity& Accepting(PacketSecurity& client) {
  client.Recv(*engine::FromHex("01000050000000"));
  Outgoing(client);
  return client;
}

TEST(PacketSecurityTest, WritesFramesAsThePeerReadsThem) {
  PacketSecurity client;
  Accepting(client).Send(Message(0x7001, 2));
  EXPECT_EQ(engine::ToHex(Outgoing(client)), "0200017000000007");

  client.Send(Message(0x7002, 10'000, false, true));
  auto wire = Outgoing(client);
  EXPECT_EQ(engine::ToHex(std::span(wire).first(11)),
            "05000d60000001"
            "0300"
            "0270");
  EXPECT_EQ(wire.size(), 11u + 3 * 7 + 4'089 + 4'089 + 1'822);

  client.Send(Message(0x7003, 32'767));
  EXPECT_EQ(Outgoing(client).size(), 6u + 32'767);
  client.Send(Message(0x7003, 32'768));
  EXPECT_THAT([&] { Outgoing(client); }, testing::ThrowsMessage<std::exception>(
                                             "[SecurityAPI::FormatPacket] Payload is too large!"));
  EXPECT_THAT([&] { client.Send(Packet(0x9000)); },
              testing::ThrowsMessage<std::exception>("[SecurityAPI::Send] Handshake packets cannot "
                                                     "be sent through this function."));
}

TEST(PacketSecurityTest, EndsTheConnectionOnBrokenBytes) {
  const std::string malformed = "[SecurityAPI::Recv] A malformed 0x600D packet was received.";
  const std::string illogical = "[SecurityAPI::Handshake] Received an illogical handshake packet (";
  const std::string open = "01000050000000";
  struct {
    const char* What;
    std::string Hex, Error;
  } cases[] = {
      {"a message before the handshake", "000001700000",
       "[SecurityAPI::Recv] The client has not accepted the handshake."},
      {"split: another first byte", open + "01000d60000002", malformed},
      {"split: empty", open + "00000d600000", malformed},
      {"split: no header", open + "02000d60000000aa", malformed},
      {"split: count 0", open + "05000d6000000100000270", malformed},
      {"split: short header", open + "04000d60000001010002", malformed},
      {"a second offer", open + open, illogical + "duplicate 0x5000)."},
      {"an answer first", "01000050000010", illogical + "0x5000 with no handshake)."},
      {"accepted by the server", "000000900000", illogical + "out of order 0x9000)."},
      {"accepted twice", open + "000000900000", illogical + "duplicate 0x9000)."},
      {"a modulus of 0",
       "1500005000000801020304050607080700000000000000"
       "05000000",
       illogical + "modulus 0)."},
      {"an offer cut short", "02000050000002aa", "Read past the end of the packet."},
      {"enciphered without a key", "008001700000aaaabbbb",
       "[SecurityAPI::Recv] An enciphered frame without a key."},
      {"a wrong challenge",
       "15000050000008010203040506070807000000ffffff7f05000000"
       "0900005000001000000000000000"
       "00",
       "[SecurityAPI::Handshake] Server signature error."},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.What);
    PacketSecurity client;
    EXPECT_THAT([&] { client.Recv(engine::FromHex(each.Hex).value()); },
                testing::ThrowsMessage<std::exception>(each.Error));
  }
}

TEST(PacketSecurityTest, TheServerKnowsAForgedFrame) {
  struct {
    const char* What;
    std::size_t Byte;
    std::string Error;
  } cases[] = {{"count byte", 4, "[SecurityAPI::Recv] Count byte mismatch."},
               {"check byte", 5, "[SecurityAPI::Recv] CRC byte mismatch."},
               {"body", 7, "[SecurityAPI::Recv] CRC byte mismatch."}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.What);
    PacketSecurity client, server(AllOn);
    Talk(server, client);
    client.Send(Message(0x7021, 5));
    auto wire = Outgoing(client);
    wire[each.Byte] ^= std::byte{1};
    EXPECT_THAT([&] { server.Recv(wire); }, testing::ThrowsMessage<std::exception>(each.Error));
  }
  // Without security bytes the client key, at the end of the answer, is all there is to forge.
  PacketSecurity server(SecurityFlags::FromByte(0x0A)), client;
  client.Recv(Outgoing(server));
  auto answer = Outgoing(client);
  answer.back() ^= std::byte{1};
  EXPECT_THAT(
      [&] { server.Recv(answer); },
      testing::ThrowsMessage<std::exception>("[SecurityAPI::Handshake] Client signature error."));
}

}  // namespace
}  // namespace net
