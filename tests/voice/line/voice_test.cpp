/*
 * Tries the parts of the voice line one by one, with neither a server nor a sound device: the
 * sealing of packets, the room's lines, the addresses that a stream refuses, the buffer that puts
 * packets back in order, and the count of losses. Where time matters, the test hands it in as a
 * number.
 */
#include <gmock/gmock.h>
#include <random>

#include "voice/line/packet_seal.h"
#include "voice/line/room_records.h"
#include "voice/line/sealed_stream.h"
#include "voice/room_path.h"
#include "voice/sound/voice_buffer.h"

namespace voice {
namespace {

TEST(PacketSeal, OpensEachPacketOnceAndNoDamagedOne) {
  const engine::Bytes key(PacketSeal::KeySize, std::byte{7});
  PacketSeal seals(key, PacketSeal::Way::Seals), opens(key, PacketSeal::Way::Opens);
  const engine::Bytes plain =
      WritePacket({.Number = 2, .Sequence = 1, .Time = 960, .Sound = engine::AsBytes("hello")});
  engine::Bytes sealed = plain;
  ASSERT_TRUE(seals.Apply(sealed));
  EXPECT_EQ(engine::AsText(sealed).find("hello"), std::string_view::npos);
  // `Apply` works in place, so each attempt needs its own copy. The damaged packet goes first: its
  // refusal must not use up the sequence number, or the intact `once` would fail after it. `twice`
  // is the same packet again and must be refused as a repetition.
  engine::Bytes damaged = sealed, once = sealed, twice = sealed, tiny(3);
  damaged.back() ^= std::byte{1};
  EXPECT_FALSE(opens.Apply(damaged));
  EXPECT_FALSE(opens.Apply(tiny));
  EXPECT_TRUE(opens.Apply(once));
  EXPECT_EQ(once, plain);
  EXPECT_FALSE(opens.Apply(twice));
}

TEST(RoomRecords, ComeBackInPiecesAndRefuseNonsense) {
  const std::string line = RoomLine(RoomJoined{.Self = {.Number = 4, .Name = "Änna \"x\""},
                                               .Others = {{.Number = 2, .MicOn = true}}});
  RoomLines lines;
  // The first 20 bytes hold no whole line, so no record may come yet; the rest must complete it.
  // The name has a letter outside ASCII and quotes, which have to survive the writing and reading.
  EXPECT_TRUE(lines.Add(engine::AsBytes(line).first(20)).empty());
  const auto records = lines.Add(engine::AsBytes(line).subspan(20));
  ASSERT_EQ(records.size(), 1u);
  const auto& joined = std::get<RoomJoined>(records[0]);
  EXPECT_EQ(joined.Self.Name, "Änna \"x\"");
  ASSERT_EQ(joined.Others.size(), 1u);
  EXPECT_TRUE(joined.Others[0].MicOn);
  for (const char* broken : {"", "[]", "{}", "{\"is\":7}", "{\"is\":\"none\"}", "{\"is\":\"end\""})
    EXPECT_ANY_THROW(ReadRoomLine(broken)) << broken;
  // So many bytes without a line end must be refused instead of being gathered without limit.
  EXPECT_ANY_THROW(lines.Add(engine::Bytes(100'000)));
}

TEST(SealedStream, SendsNoTokenInTheClear) {
  // The constructor itself must throw: for unencrypted schemes, even on this machine, for an
  // address without a scheme, and for one without a port.
  for (const char* address :
       {"tcp://example.com:1", "http://localhost:1", "localhost:1", "tls://a"})
    EXPECT_ANY_THROW(SealedStream(address, "", std::chrono::seconds(1), {})) << address;
}

TEST(VoiceBuffer, PlaysLateAndMixedUpPacketsInOrder) {
  // The fixed seed gives the same losses and delays in each run.
  std::mt19937 dice(5);
  constexpr int Packets = 1500;
  std::multimap<double, int> arrivals;
  int lost = 0;
  for (int i = 0; i < Packets; ++i) {
    // About one packet in 20 is dropped, and `++lost` counts it only when the conditions before it
    // hold. The first and the last one stay, so that each loss has a packet on both sides to show
    // it.
    if (i > 0 && i < Packets - 1 && dice() % 20 == 0 && ++lost) continue;
    // Each packet is 0 to 39 ms late, so a later one can overtake it; the map sorts them by
    // arrival.
    arrivals.emplace(i * FrameSeconds + (dice() % 40) / 1000.0, i);
  }
  VoiceBuffer buffer;
  int played = 0, gaps = 0, last = -1;
  for (double now = 0; now < Packets * FrameSeconds; now += FrameSeconds) {
    for (; !arrivals.empty() && arrivals.begin()->first <= now; arrivals.erase(arrivals.begin())) {
      const int i = arrivals.begin()->second;
      // The sound is the packet's own number, so what is played shows the order.
      const std::string sound = std::to_string(i);
      // The 16-bit sequence runs over on the way: packet 535 has 65535 and packet 536 has 0. The
      // order must hold across that.
      buffer.Put({.Sequence = static_cast<std::uint16_t>(i + 65000),
                  .Time = static_cast<std::uint32_t>(i * FrameSamples),
                  .Sound = engine::AsBytes(sound)},
                 now);
    }
    const auto piece = buffer.Next(now + VoiceBuffer::Ahead, false);
    if (piece.What == VoiceBuffer::Piece::Kind::Gap) ++gaps;
    if (piece.What != VoiceBuffer::Piece::Kind::Sound) continue;
    const int i = std::stoi(std::string(engine::AsText(piece.Sound)));
    EXPECT_GT(i, last);
    last = i;
    ++played;
  }
  EXPECT_EQ(buffer.Count().Lost(), lost);
  // With 75 lost, at least 1354 of the 1425 arrived packets must be played, and fewer than 75 + 75
  // = 150 gaps may be heard.
  EXPECT_GT(played, (Packets - lost) * 95 / 100);
  EXPECT_LT(gaps, lost + Packets / 20);
  EXPECT_LT(buffer.Delay(), 0.06);
}

TEST(VoiceStatistics, CountsLossInThousandths) {
  // Lost and received packets: 3 of 1000 make 3. With no packets at all the result must be 0, not
  // a division by zero.
  EXPECT_EQ(LossPerMille(3, 997), 3);
  EXPECT_EQ(LossPerMille(0, 0), 0);
  EXPECT_EQ(LossPerMille(5, 0), 1000);
}

}  // namespace
}  // namespace voice
