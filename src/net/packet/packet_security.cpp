/*
 * Leads bytes to packets and packets to bytes, with one codec for both directions that the
 * handshake holds by reference. Recv sorts the decoded frames into handshake, split and ordinary
 * ones; Send merely queues. TransferOutgoing hands over the handshake's answers first and the
 * queue once the handshake is accepted.
 */
#include "net/packet/packet_security.h"

#include <stdexcept>
#include <utility>

namespace net {

PacketSecurity::PacketSecurity(SecurityFlags offered) : codec_(true) {
  // Framed first: what it switches on begins with the answer to it.
  auto offer = handshake_.Offer(offered);
  answers_.push_back({offer.Opcode(), FrameOf(offer)});
}

void PacketSecurity::Recv(engine::ByteView bytes) {
  codec_.Receive(bytes);
  // One frame at a time, as a handshake packet may change the codec before the next frame is
  // decoded.
  while (auto frame = codec_.Next()) {
    if (Handshake::Owns(frame->Opcode)) {
      Packet packet(frame->Opcode, frame->Enciphered, false, frame->Payload);
      for (const auto& answer : handshake_.Receive(std::move(packet), identity_))
        answers_.push_back({answer.Opcode(), FrameOf(answer)});
    } else if (!Accepted()) {
      throw std::runtime_error("[SecurityAPI::Recv] The client has not accepted the handshake.");
    } else if (frame->Opcode == SplitOpcode) {
      // Empty until the last data frame has come; the joiner has locked the packet by then.
      if (auto whole = joiner_.Add(frame->Payload)) incoming_.push_back(std::move(*whole));
    } else {
      incoming_.emplace_back(frame->Opcode, frame->Enciphered, false, frame->Payload).Lock();
    }
  }
}

std::vector<Packet> PacketSecurity::TransferIncoming() {
  return std::exchange(incoming_, {});
}

void PacketSecurity::Send(Packet packet) {
  if (Handshake::Owns(packet.Opcode()))
    throw std::invalid_argument(
        "[SecurityAPI::Send] Handshake packets cannot be sent through this function.");
  outgoing_.push_back(std::move(packet));
}

std::vector<PacketSecurity::OutgoingPacket> PacketSecurity::TransferOutgoing() {
  auto ready = std::exchange(answers_, {});
  // Queued packets stay unframed until now, so that they are framed with the codec the finished
  // handshake has set up.
  if (!Accepted()) return ready;
  for (const auto& packet : std::exchange(outgoing_, {}))
    ready.push_back({packet.Opcode(), FrameOf(packet)});
  return ready;
}

engine::Bytes PacketSecurity::FrameOf(const Packet& packet) {
  engine::Bytes wire;
  // This branch comes first: the frames of a massive packet are not enciphered, even if its opcode
  // is in encryptedOpcodes_.
  if (packet.Massive()) {
    SplitBody(packet,
              [&](engine::ByteView part) { codec_.Append(wire, SplitOpcode, part, false); });
  } else {
    bool encipher = packet.Encrypted() || encryptedOpcodes_.contains(packet.Opcode());
    codec_.Append(wire, packet.Opcode(), packet.GetBytes(), encipher);
  }
  return wire;
}

}  // namespace net
