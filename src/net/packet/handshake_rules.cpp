/*
 * Computes the numbers of the handshake and the security bytes of a frame. Power yields the public
 * values and then the shared secret; four functions hash these with a seed or the initial key into
 * 64-bit values, so the fields they read must be filled in first. SecurityBytes stands apart: two
 * seeds set it up, NextCount moves its state on, and CheckOf leaves it alone.
 */
#include "net/packet/handshake_rules.h"

#include "engine/platform/digests.h"
#include "engine/platform/random_bytes.h"

namespace net {
namespace {

// The first 8 bytes of SHA-256 over a label and some numbers, all little-endian.
template <class... Numbers>
std::uint64_t Mix(std::uint8_t label, Numbers... numbers) {
  engine::Bytes input(1 + (sizeof(Numbers) + ...));
  std::size_t at = 0;
  auto add = [&](auto number) {
    engine::StoreLittle(&input[at], number);
    at += sizeof number;
  };
  // The label goes first, so equal numbers under different labels still give different input to
  // the hash.
  add(label);
  (add(numbers), ...);
  return engine::LoadLittle<std::uint64_t>(engine::Sha256(input).data());
}

// CRC-8 with the polynomial 0x07.
constexpr auto CheckTable = [] {
  std::array<std::uint8_t, 256> table{};
  for (int i = 0; i < 256; ++i) {
    int value = i;
    // 0x107 also clears the bit shifted out above the byte: 0x80 becomes 0x100, then 0x07.
    for (int bit = 0; bit < 8; ++bit) value = (value << 1) ^ (value & 0x80 ? 0x107 : 0);
    table[i] = static_cast<std::uint8_t>(value);
  }
  return table;
}();

constexpr std::uint8_t ByteOf(std::uint32_t value, int index) {
  return static_cast<std::uint8_t>(value >> (8 * index));
}

}  // namespace

std::uint32_t HandshakeRules::NewPrivateValue() {
  auto value = static_cast<std::uint32_t>(engine::RandomNumber() & 0x7FFFFFFF);
  // With 0 as exponent the public value would be 1 for any modulus above 1.
  return value == 0 ? 1 : value;
}

std::uint32_t HandshakeRules::Power(std::uint32_t base, std::uint32_t exponent,
                                    std::uint32_t modulus) {
  // 64 bits hold the product of two 32-bit remainders. For 3 to the power of 5 modulo 7, the
  // squares are 3, 2, 4; bits 0 and 2 of the exponent take 3 * 4, which leaves 5.
  std::uint64_t result = 1 % modulus, square = base % modulus;
  for (; exponent != 0; exponent >>= 1) {
    if (exponent & 1) result = result * square % modulus;
    square = square * square % modulus;
  }
  return static_cast<std::uint32_t>(result);
}

std::uint64_t HandshakeRules::HandshakeKey(const KeyExchange& e) {
  return Mix(1, e.SharedSecret, e.ServerPublic, e.ClientPublic);
}
std::uint64_t HandshakeRules::ClientKey(const KeyExchange& e) {
  return Mix(2, e.HandshakeSeed, e.SharedSecret, e.ClientPublic, e.ServerPublic);
}
// Same numbers as in ClientKey, but with another label and the public values swapped, so neither
// answer can stand for the other.
std::uint64_t HandshakeRules::Challenge(const KeyExchange& e) {
  return Mix(3, e.HandshakeSeed, e.SharedSecret, e.ServerPublic, e.ClientPublic);
}
std::uint64_t HandshakeRules::FinalKey(const KeyExchange& e) {
  return Mix(4, e.InitialKey, e.SharedSecret);
}

// A factor of the form 4n + 1 and an odd step make the count pass through all 256 values before it
// repeats. A countSeed of 0x00050307 gives factor 5, step 3 and count 5, so the first NextCount is
// 5 * 5 + 3 = 28.
SecurityBytes::SecurityBytes(std::uint32_t countSeed, std::uint32_t checkSeed)
    : factor_((ByteOf(countSeed, 0) & 0xFC) | 1),
      step_(ByteOf(countSeed, 1) | 1),
      count_(ByteOf(countSeed, 2)),
      start_(ByteOf(checkSeed, 0) ^ ByteOf(checkSeed, 1) ^ ByteOf(checkSeed, 2) ^
             ByteOf(checkSeed, 3)) {}

std::uint8_t SecurityBytes::NextCount() {
  return count_ = static_cast<std::uint8_t>(factor_ * count_ + step_);
}

std::uint8_t SecurityBytes::CheckOf(engine::ByteView frame) const {
  std::uint8_t check = start_;
  for (std::byte value : frame) check = CheckTable[check ^ std::to_integer<std::uint8_t>(value)];
  return check;
}

}  // namespace net
