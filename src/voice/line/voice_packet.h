#pragma once

#include <cstdint>
#include <optional>

#include "engine/platform/bytes.h"

// What travels beside the stream: RTP packets, sealed by a `PacketSeal`.
namespace voice {

constexpr int VoiceRate = 48000;              // samples a second, whatever the cards do
constexpr int FrameSamples = VoiceRate / 50;  // of one packet
constexpr double FrameSeconds = 0.02;
constexpr std::size_t LongestPacket = 1400;

struct VoicePacket {
  std::uint32_t Number = 0;    // the speaker's
  std::uint16_t Sequence = 0;  // counts packets
  std::uint32_t Time = 0;      // counts samples, also in silence, when nothing is sent
  engine::ByteView Sound;
};

engine::Bytes WritePacket(const VoicePacket& packet);
std::optional<VoicePacket> ReadPacket(engine::ByteView bytes);

// Members have even numbers; the odd one behind it is that of their pings. A server answers each:
// so it knows where they are, and they know the way.
constexpr std::uint32_t PingNumber(std::uint32_t member) {
  return member | 1;
}
constexpr std::uint32_t MemberNumber(std::uint32_t packet) {
  return packet & ~1u;
}
struct Ping {
  std::uint64_t SentAt = 0;              // microseconds by the sender's clock, given back
  std::uint32_t Received = 0, Lost = 0;  // of his voice so far, by the server
};
engine::Bytes WritePing(const Ping& ping);
std::optional<Ping> ReadPing(engine::ByteView bytes);

// How many packets of one voice have come, and how many should have.
class PacketCount {
 public:
  // The packet's place among all of them.
  std::int64_t Add(std::uint16_t sequence);
  std::int64_t Received() const { return received_; }
  std::int64_t Lost() const;

 private:
  std::int64_t first_ = 0, last_ = 0, received_ = 0;
};

}  // namespace voice
