#pragma once

#include <array>
#include <cstdint>

#include "engine/platform/bytes.h"

// The arithmetic by which client and server recognise each other, for both sides. A server that
// computes otherwise needs another handshake_rules.cpp and nothing else.
namespace net {

// What both sides know once they have exchanged their public values.
struct KeyExchange {
  std::uint64_t InitialKey = 0, HandshakeSeed = 0;
  std::uint32_t Generator = 0, Modulus = 0, ServerPublic = 0, ClientPublic = 0, SharedSecret = 0;
};

struct HandshakeRules {
  // From the system's secure source.
  static std::uint32_t NewPrivateValue();
  // Base to the power of the exponent, modulo the modulus: the public value from the generator and
  // the own private value, the shared secret from the other side's public value.
  static std::uint32_t Power(std::uint32_t base, std::uint32_t exponent, std::uint32_t modulus);
  // Enciphers the client key and the challenge on their way.
  static std::uint64_t HandshakeKey(const KeyExchange& exchange);
  // By this the server knows the client, and by the challenge the client the server.
  static std::uint64_t ClientKey(const KeyExchange& exchange);
  static std::uint64_t Challenge(const KeyExchange& exchange);
  // Enciphers everything after the handshake, in both directions.
  static std::uint64_t FinalKey(const KeyExchange& exchange);
};

// The two security bytes that every frame of the client carries: its place in the row, and a check
// over the whole plain frame with the check byte still 0.
class SecurityBytes {
 public:
  SecurityBytes(std::uint32_t countSeed, std::uint32_t checkSeed);
  std::uint8_t NextCount();
  std::uint8_t CheckOf(engine::ByteView frame) const;

 private:
  std::uint8_t factor_, step_, count_, start_;
};

}  // namespace net
