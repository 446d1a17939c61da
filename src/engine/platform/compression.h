#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>

#include "engine/platform/bytes.h"

namespace engine {

// The packed data are damaged, cut, or not what was expected.
struct PackingError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

enum class Packing { Zlib, Deflate, Gzip };  // deflate: without head and check sum

Bytes Pack(ByteView data, Packing packing);
// Throws when the data is damaged, cut, followed by more, or unpacks to more than `atMost` bytes.
Bytes Unpack(ByteView packed, Packing packing, std::size_t atMost);

// Unpacks what comes in parts. A gzip file may have several members.
class Unpacker {
 public:
  explicit Unpacker(Packing packing);
  Unpacker(Unpacker&&) noexcept;
  Unpacker& operator=(Unpacker&&) noexcept;
  ~Unpacker();

  // Hands on what comes out, in pieces. Throws when the data is damaged or goes on behind its end.
  void Add(ByteView packed, const std::function<void(ByteView)>& take);
  bool Complete() const;  // the data may end here

 private:
  struct State;
  std::unique_ptr<State> state_;
};

std::uint32_t Adler32(ByteView data, std::uint32_t before = 1);

}  // namespace engine
