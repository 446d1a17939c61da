/*
 * Builds packets of the guard and works out the key of received ones.
 */
#include "net/guard/guard_packet.h"

namespace net {

Packet MakeGuardCustomPacket(const std::function<void(Packet&)>& writeBody) {
  Packet packet(GuardOpcode);
  writeBody(packet);
  packet.Lock();
  return packet;
}

std::uint16_t GuardKeyOf(const Packet& packet) {
  const auto& body = packet.GetBytes();
  if (packet.Opcode() != GuardOpcode || body.size() < 2) return 0;
  const auto type = std::to_integer<std::uint8_t>(body[0]);
  // Type 62 gives 0x3E00 whatever its second byte holds, yet that byte must be there.
  return GuardKey(type, HasGuardOperation(type) ? std::to_integer<std::uint8_t>(body[1]) : 0);
}

}  // namespace net
