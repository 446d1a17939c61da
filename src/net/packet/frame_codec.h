#pragma once

#include <cstdint>
#include <optional>

#include "engine/platform/blowfish.h"
#include "engine/platform/bytes.h"
#include "net/packet/handshake_rules.h"

namespace net {

// Size (the top bit tells that the rest is enciphered), opcode, count byte, check byte, payload.
struct FrameRules {
  static constexpr std::size_t SizeWidth = 2, Header = 6, MostPayload = 0x7FFF;
  static constexpr std::uint16_t EncipheredBit = 0x8000;
};

struct Frame {
  std::uint16_t Opcode;
  bool Enciphered;
  engine::ByteView Payload;  // valid until the next call of the codec
};

// Cuts received bytes into frames and writes frames. The handshake switches its cipher and its
// security bytes on; the client writes those bytes, the server checks them.
class FrameCodec {
 public:
  explicit FrameCodec(bool isServer) : isServer_(isServer) {}

  void UseCipher(std::uint64_t key);
  bool HasCipher() const { return cipher_.has_value(); }
  void UseSecurityBytes(std::uint32_t countSeed, std::uint32_t checkSeed) {
    bytes_.emplace(countSeed, checkSeed);
  }

  void Append(engine::Bytes& wire, std::uint16_t opcode, engine::ByteView payload, bool encipher);

  void Receive(engine::ByteView bytes);
  std::optional<Frame> Next();  // none until a whole one is there

 private:
  const bool isServer_;
  std::optional<engine::Blowfish> cipher_;
  std::optional<SecurityBytes> bytes_;
  engine::Bytes received_;
  std::size_t taken_ = 0;  // of `received_`
};

}  // namespace net
