#pragma once

#include <netinet/in.h>
#include <optional>

#include "voice/line/packet_seal.h"
#include "voice/line/room_records.h"
#include "voice/line/voice_packet.h"
#include "voiceserver/guest_stream.h"
#include "voiceserver/room_token.h"

namespace sample {

// One connection of the room server. Nobody knows who it is before its token was read.
struct RoomGuest {
  RoomGuest(int socket, ssl_ctx_st* sealing, double now) : Stream(socket, sealing), HeardAt(now) {}

  GuestStream Stream;
  voice::RoomLines Lines;
  bool Inside = false, Leaves = false;
  RoomToken Token;
  voice::RoomMember Member;
  std::string Pass;
  std::optional<voice::PacketSeal> Opens, Seals;
  std::optional<sockaddr_in> At;  // where his packets come from
  voice::PacketCount Voice;
  std::uint16_t Pings = 0;
  double HeardAt;  // any packet

  void Say(const voice::RoomRecord& record) { Stream.Send(voice::RoomLine(record)); }
};

}  // namespace sample
