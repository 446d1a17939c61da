#pragma once

#include <cstdint>
#include <functional>

#include "net/packet/packet.h"

// The guard stands before the game server and adds features of its own. All its messages share one
// opcode, and their first two bytes, type and operation, tell them apart.
namespace net {

inline constexpr std::uint16_t GuardOpcode = 0x3F10;

// Sealed, with what the callback writes, type and operation included. It is never enciphered.
Packet MakeGuardCustomPacket(const std::function<void(Packet&)>& writeBody);

// Both bytes as one number; 0 for what is no message of the guard.
constexpr std::uint16_t GuardKey(std::uint8_t type, std::uint8_t operation) {
  return static_cast<std::uint16_t>(type << 8 | operation);
}
std::uint16_t GuardKeyOf(const Packet& packet);

}  // namespace net
