/*
 * Lays out voice packets and pings as bytes, reads them back, and counts the packets of a voice. A
 * voice packet is a 12-byte RTP head with the sound behind it. Reading copies no sound: `Sound`
 * points into the given bytes, which must outlive it.
 */
#include "voice/line/voice_packet.h"

#include <algorithm>
#include <concepts>

namespace voice {
namespace {

constexpr std::size_t HeadSize = 12, PingSize = 16;
constexpr std::byte Version{0x80}, Opus{111};

// RTP counts from the greatest byte on.
template <std::unsigned_integral Number>
void Store(std::byte* to, Number value) {
  for (std::size_t i = sizeof value; i-- > 0; value = static_cast<Number>(value >> 8))
    to[i] = static_cast<std::byte>(value & 0xff);
}
template <std::unsigned_integral Number>
Number Load(const std::byte* from) {
  Number value = 0;
  for (std::size_t i = 0; i < sizeof value; ++i)
    value = static_cast<Number>((value << 8) | std::to_integer<Number>(from[i]));
  return value;
}

}  // namespace

engine::Bytes WritePacket(const VoicePacket& packet) {
  engine::Bytes bytes(HeadSize + packet.Sound.size());
  bytes[0] = Version;
  bytes[1] = Opus;
  Store(&bytes[2], packet.Sequence);
  Store(&bytes[4], packet.Time);
  Store(&bytes[8], packet.Number);
  std::ranges::copy(packet.Sound, bytes.begin() + HeadSize);
  return bytes;
}

std::optional<VoicePacket> ReadPacket(engine::ByteView bytes) {
  // The first byte also holds the flags for padding, an extension and further sources. Comparing
  // all of it refuses packets in which the sound would lie elsewhere.
  if (bytes.size() < HeadSize || bytes[0] != Version) return std::nullopt;
  return VoicePacket{.Number = Load<std::uint32_t>(&bytes[8]),
                     .Sequence = Load<std::uint16_t>(&bytes[2]),
                     .Time = Load<std::uint32_t>(&bytes[4]),
                     .Sound = bytes.subspan(HeadSize)};
}

engine::Bytes WritePing(const Ping& ping) {
  engine::Bytes bytes(PingSize);
  Store(&bytes[0], ping.SentAt);
  Store(&bytes[8], ping.Received);
  Store(&bytes[12], ping.Lost);
  return bytes;
}

std::optional<Ping> ReadPing(engine::ByteView bytes) {
  if (bytes.size() != PingSize) return std::nullopt;
  return Ping{Load<std::uint64_t>(&bytes[0]), Load<std::uint32_t>(&bytes[8]),
              Load<std::uint32_t>(&bytes[12])};
}

std::int64_t PacketCount::Add(std::uint16_t sequence) {
  if (received_++ == 0) return first_ = last_ = sequence;
  // The signed 16-bit difference finds the shorter way around: after 65535, sequence 2 gives step
  // 3 and place 65538, while 65533 gives -2, a late packet.
  const auto step = static_cast<std::int16_t>(sequence - static_cast<std::uint16_t>(last_));
  const std::int64_t place = last_ + step;
  last_ = std::max(last_, place);
  first_ = std::min(first_, place);
  return place;
}

std::int64_t PacketCount::Lost() const {
  // Places 10 to 14 make five; with four received, one is lost until it comes late. Duplicates
  // count as received, so the difference could fall below zero.
  return received_ == 0 ? 0 : std::max<std::int64_t>(0, last_ - first_ + 1 - received_);
}

}  // namespace voice
