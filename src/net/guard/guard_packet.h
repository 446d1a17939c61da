#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>

#include "net/packet/packet.h"

// The guard stands before the game server and adds features of its own. All its messages share one
// opcode, and their first two bytes, type and operation, tell them apart. A few types have no
// operation: theirs counts as 0.
namespace net {

inline constexpr std::uint16_t GuardOpcode = 0x3F10;

// Sealed, with what the callback writes, type and operation included. It is never enciphered.
Packet MakeGuardCustomPacket(const std::function<void(Packet&)>& writeBody);

// Both bytes as one number; 0 for what is no message of the guard.
constexpr std::uint16_t GuardKey(std::uint8_t type, std::uint8_t operation) {
  return static_cast<std::uint16_t>(type << 8 | operation);
}
std::uint16_t GuardKeyOf(const Packet& packet);
constexpr bool HasGuardOperation(std::uint8_t type) {
  constexpr std::uint8_t windowTitle = 62, clearChat = 64;
  return type != windowTitle && type != clearChat;
}
// The bytes before the message's own.
constexpr std::size_t GuardHeadSize(std::uint16_t key) {
  return HasGuardOperation(static_cast<std::uint8_t>(key >> 8)) ? 2 : 1;
}

}  // namespace net
