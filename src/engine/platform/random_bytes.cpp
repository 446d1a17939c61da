/*
 * Draws random bytes through OpenSSL; the other functions go through `FillWithRandom`, so they
 * throw rather than return an unfilled result.
 */
#include "engine/platform/random_bytes.h"

#include <openssl/rand.h>
#include <stdexcept>

namespace engine {

void FillWithRandom(std::span<std::byte> into) {
  if (RAND_bytes(reinterpret_cast<unsigned char*>(into.data()), static_cast<int>(into.size())) != 1)
    throw std::runtime_error("the system gives no random bytes");
}

Bytes RandomBytes(std::size_t count) {
  Bytes bytes(count);
  FillWithRandom(bytes);
  return bytes;
}

std::uint64_t RandomNumber() {
  // Needs no start value, as every byte is overwritten.
  std::uint64_t number;
  FillWithRandom(std::as_writable_bytes(std::span(&number, 1)));
  return number;
}

}  // namespace engine
