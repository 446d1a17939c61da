#pragma once

#include <cstdint>
#include <deque>
#include <set>
#include <vector>

#include "engine/platform/bytes.h"
#include "net/packet/frame_codec.h"
#include "net/packet/handshake.h"
#include "net/packet/packet.h"
#include "net/packet/split_packet.h"

namespace net {

// Between the bytes of one connection and its packets: frames, security bytes, cipher, handshake,
// split packets. It knows nothing of sockets and belongs to its connection's thread. Every failure
// throws and ends the connection.
class PacketSecurity {
 public:
  PacketSecurity() = default;                      // a client
  explicit PacketSecurity(SecurityFlags offered);  // a server; its offer waits to be sent
  PacketSecurity(const PacketSecurity&) = delete;
  PacketSecurity& operator=(const PacketSecurity&) = delete;

  void ChangeIdentity(Identity own) { identity_ = std::move(own); }
  // Always enciphered, once there is a cipher.
  void AddEncryptedOpcode(std::uint16_t opcode) { encryptedOpcodes_.insert(opcode); }

  void Recv(engine::ByteView bytes);
  std::vector<Packet> TransferIncoming();  // locked, without those of the handshake

  // Queues it; packets leave in order, once the handshake is accepted.
  void Send(Packet packet);
  bool Accepted() const { return handshake_.Accepted(); }
  bool KeepsSecrets() const { return codec_.HasCipher() && handshake_.HasSecretKey(); }
  struct OutgoingPacket {
    std::uint16_t Opcode;
    engine::Bytes Wire;
  };
  std::vector<OutgoingPacket> TransferOutgoing();

 private:
  engine::Bytes FrameOf(const Packet& packet);

  FrameCodec codec_{false};
  Handshake handshake_{codec_};
  SplitPacketJoiner joiner_;
  Identity identity_;
  std::set<std::uint16_t> encryptedOpcodes_;
  std::vector<Packet> incoming_;
  std::vector<OutgoingPacket> answers_;  // of the handshake, framed in their turn
  std::deque<Packet> outgoing_;
};

}  // namespace net
