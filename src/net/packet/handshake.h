#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "net/packet/frame_codec.h"
#include "net/packet/handshake_rules.h"
#include "net/packet/packet.h"
#include "net/records/identity.h"

namespace net {

// What the server switches on for a connection; bit n of the first handshake byte.
struct SecurityFlags {
  bool None = false, Blowfish = false, SecurityBytes = false, Handshake = false,
       HandshakeResponse = false;
  static SecurityFlags FromByte(std::uint8_t value);
  std::uint8_t ToByte() const;
};

// The opening talk of a connection, seen from either side. It keys the codec and answers with
// packets that leave before all others; anything out of order throws.
class Handshake {
 public:
  static constexpr std::uint16_t Opcode = 0x5000, AcceptedOpcode = 0x9000;
  static bool Owns(std::uint16_t opcode) { return opcode == Opcode || opcode == AcceptedOpcode; }

  explicit Handshake(FrameCodec& codec) : codec_(codec) {}
  // The server speaks first.
  Packet Offer(SecurityFlags flags);
  // The answers to a packet of the handshake; a client's last one tells its identity.
  std::vector<Packet> Receive(Packet packet, const Identity& own);
  bool Accepted() const { return step_ == Step::Accepted; }
  // Both sides have worked the key out; else it came in the clear, for everybody on the way.
  bool HasSecretKey() const { return Accepted() && flags_.Handshake; }

 private:
  enum class Step { None, Offered, Answered, Challenged, Accepted };

  std::vector<Packet> Answer(Packet& offer, const Identity& own);
  std::vector<Packet> CheckChallenge(Packet& challenge, const Identity& own);
  Packet ChallengeClient(Packet& answer);
  std::vector<Packet> Accept(const Identity& own);

  FrameCodec& codec_;
  Step step_ = Step::None;
  SecurityFlags flags_;
  KeyExchange exchange_;
  std::uint32_t privateValue_ = 0;
};

}  // namespace net
