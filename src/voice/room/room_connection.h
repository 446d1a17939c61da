#pragma once

#include <optional>
#include <stdexcept>

#include "voice/line/packet_line.h"
#include "voice/line/packet_seal.h"
#include "voice/line/room_records.h"
#include "voice/line/sealed_stream.h"
#include "voice/line/voice_packet.h"

namespace voice {

// Where a room is, and what lets somebody in.
struct RoomTicket {
  std::string Address;         // as `SealedStream` wants it
  std::string Token;           // nobody logs it
  std::string Room, Identity;  // those of the token; empty: whatever it says
  std::string TrustedFile;     // of certificates, in place of the system's
};

// The server's own word that it is over: nobody comes back by himself.
class RoomClosed : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

// One connection with a room's server: a sealed stream for its records, and sealed packets for the
// voices. One thread. What fails throws; a network that is gone shows by its silence.
class RoomConnection {
 public:
  // Waits until he is in. `pass`: of the connection before, when that was lost.
  RoomConnection(const RoomTicket& ticket, const std::string& pass, const std::stop_token& stop);

  const RoomJoined& Joined() const { return joined_; }
  void Say(const RoomRecord& record) { stream_.Send(RoomLine(record)); }
  std::vector<RoomRecord> Read();

  void SendVoice(std::uint32_t time, engine::ByteView sound);
  // Valid until the next call.
  std::optional<VoicePacket> ReceiveVoice(double now);
  void KeepAlive(double now);  // often: throws when nothing answers any more
  void Wait(std::chrono::milliseconds atMost) const;

  double RoundTrip() const { return roundTrip_; }  // seconds
  const Ping& Report() const { return report_; }   // the server's, of the own voice

 private:
  void SendPacket(VoicePacket packet);

  SealedStream stream_;
  RoomLines lines_;
  RoomJoined joined_;
  std::vector<RoomRecord> early_;  // came with the answer
  PacketLine packets_;
  std::optional<PacketSeal> seals_, opens_;
  engine::Bytes packet_;
  std::uint16_t voices_ = 0, pings_ = 0;
  double pingedAt_ = -1, answeredAt_ = -1, roundTrip_ = 0;
  Ping report_;
};

}  // namespace voice
