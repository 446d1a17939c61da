#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "net/packet/packet.h"

namespace net {

// A body too long for one frame travels as a header frame and data frames of one opcode.
inline constexpr std::uint16_t SplitOpcode = 0x600D;

// The payloads of those frames, in order.
void SplitBody(const Packet& packet, const std::function<void(engine::ByteView)>& send);

// Joins them again, one packet at a time.
class SplitPacketJoiner {
 public:
  // The whole packet with its last frame. Anything malformed throws.
  std::optional<Packet> Add(engine::ByteView payload);

 private:
  std::optional<Packet> packet_;
  int framesLeft_ = 0;
};

}  // namespace net
