#pragma once

#include <array>
#include <cstddef>
#include <memory>

#include "engine/platform/bytes.h"

namespace engine {

using Md5Digest = std::array<std::byte, 16>;
using Sha1Digest = std::array<std::byte, 20>;
using Sha256Digest = std::array<std::byte, 32>;

Md5Digest Md5(ByteView data);
Sha1Digest Sha1(ByteView data);
Sha256Digest Sha256(ByteView data);
Sha256Digest HmacSha256(ByteView key, ByteView data);

// A digest of data that comes in parts.
class DigestBuilder {
 public:
  enum class Kind { Md5, Sha1, Sha256 };
  explicit DigestBuilder(Kind kind);
  DigestBuilder(DigestBuilder&&) noexcept;
  DigestBuilder& operator=(DigestBuilder&&) noexcept;
  ~DigestBuilder();

  void Add(ByteView data);
  Bytes Finish();  // starts anew

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
