#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/platform/bytes.h"

namespace engine {

// The Blowfish cipher with one key. May be shared by threads.
class Blowfish {
 public:
  explicit Blowfish(ByteView key);  // 1 to 56 bytes, else it throws
  Blowfish(Blowfish&&) noexcept;
  Blowfish& operator=(Blowfish&&) noexcept;
  ~Blowfish();

  void Encipher(std::uint32_t& left, std::uint32_t& right) const;
  void Decipher(std::uint32_t& left, std::uint32_t& right) const;
  // In place: each 8 bytes as two little-endian halves, alone. Throws unless the size fits.
  void Encipher(std::span<std::byte> data) const;
  void Decipher(std::span<std::byte> data) const;

 private:
  struct Key;
  std::unique_ptr<const Key> key_;
};

}  // namespace engine
