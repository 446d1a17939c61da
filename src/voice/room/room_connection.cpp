/*
 * Joins a room over a sealed stream, then carries records on it and sealed voice packets beside
 * it. The constructor sends the join, waits for the answer and takes both keys and the packet port
 * from it. Failures and the server's end leave as exceptions, and the object isn't used again
 * after them.
 */
#include "voice/room/room_connection.h"

#include <array>
#include <fmt/format.h>
#include <poll.h>
#include <utility>

namespace voice {
namespace {

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

constexpr milliseconds ConnectTime{5000}, AnswerTime{5000};
constexpr double BetweenPings = 1, LongestSilence = 5;  // seconds
constexpr double Micro = 1e6;

}  // namespace

RoomConnection::RoomConnection(const RoomTicket& ticket, const std::string& pass,
                               const std::stop_token& stop)
    : stream_(ticket.Address, ticket.TrustedFile, ConnectTime, stop) {
  Say(JoinRoom{
      .Token = ticket.Token, .Room = ticket.Room, .Identity = ticket.Identity, .Pass = pass});
  constexpr milliseconds Look{50};
  for (const auto until = Clock::now() + AnswerTime; joined_.Self.Number == 0; Wait(Look)) {
    if (stop.stop_requested()) throw std::runtime_error("cancelled");
    if (Clock::now() > until) throw std::runtime_error("the room doesn't answer");
    // `Read` first returns what `early_` held, so records that aren't the answer are put back in
    // their old order each turn. Those left at the end come with the first `Read` after joining.
    for (RoomRecord& record : Read()) {
      if (auto* joined = std::get_if<RoomJoined>(&record); joined && joined_.Self.Number == 0)
        joined_ = std::move(*joined);
      else
        early_.push_back(std::move(record));
    }
  }
  const auto keyOf = [](const std::string& text) {
    // Text that isn't hexadecimal becomes an empty key, which `PacketSeal` refuses by its size.
    return engine::FromHex(text).value_or(engine::Bytes());
  };
  seals_.emplace(keyOf(joined_.SendKey), PacketSeal::Way::Seals);
  opens_.emplace(keyOf(joined_.HearKey), PacketSeal::Way::Opens);
  packets_ = PacketLine(stream_.PeerHost(), joined_.Port);
}

std::vector<RoomRecord> RoomConnection::Read() {
  std::vector<RoomRecord> records = std::exchange(early_, {});
  std::array<std::byte, 4096> part;
  // Sends nothing new but pushes out what earlier calls had to leave waiting.
  stream_.Send({});
  while (const std::size_t size = stream_.Receive(part)) {
    for (RoomRecord& record : lines_.Add(std::span(part).first(size))) {
      if (const auto* end = std::get_if<EndRoom>(&record)) throw RoomClosed(end->Reason);
      records.push_back(std::move(record));
    }
  }
  return records;
}

void RoomConnection::SendPacket(VoicePacket packet) {
  engine::Bytes bytes = WritePacket(packet);
  if (seals_->Apply(bytes)) packets_.Send(bytes);
}

void RoomConnection::SendVoice(std::uint32_t time, engine::ByteView sound) {
  // Voices and pings have separate counters, since a ping in the voice's sequence would look like
  // a lost packet.
  SendPacket({.Number = joined_.Self.Number, .Sequence = ++voices_, .Time = time, .Sound = sound});
}

// The returned `Sound` is a view of `packet_` and holds only until the next call.
std::optional<VoicePacket> RoomConnection::ReceiveVoice(double now) {
  while (packets_.Receive(packet_)) {
    if (!opens_->Apply(packet_)) continue;
    const auto packet = ReadPacket(packet_);
    if (!packet) continue;
    if (packet->Number != PingNumber(joined_.Self.Number)) return packet;
    if (const auto answer = ReadPing(packet->Sound)) {
      answeredAt_ = now;
      // A ping sent at 12.5 s carries 12500000; read at 12.54 s, it gives 0.04 s.
      roundTrip_ = std::max(0.0, now - static_cast<double>(answer->SentAt) / Micro);
      report_ = *answer;
    }
  }
  return std::nullopt;
}

void RoomConnection::KeepAlive(double now) {
  // The first call starts the silence, so the server has five seconds from then for its first
  // answer.
  if (answeredAt_ < 0) answeredAt_ = now;
  if (now - answeredAt_ > LongestSilence) throw std::runtime_error("the room has fallen silent");
  if (pingedAt_ >= 0 && now - pingedAt_ < BetweenPings) return;
  pingedAt_ = now;
  const engine::Bytes ping = WritePing({.SentAt = static_cast<std::uint64_t>(now * Micro)});
  SendPacket({.Number = PingNumber(joined_.Self.Number), .Sequence = ++pings_, .Sound = ping});
}

void RoomConnection::Wait(milliseconds atMost) const {
  std::array<pollfd, 2> sockets{{{stream_.Socket(), POLLIN, 0}, {packets_.Socket(), POLLIN, 0}}};
  // The result doesn't matter, as the callers read without blocking anyway. While joining, the
  // packet socket is still -1, which `poll` skips.
  poll(sockets.data(), sockets.size(), static_cast<int>(atMost.count()));
}

}  // namespace voice
