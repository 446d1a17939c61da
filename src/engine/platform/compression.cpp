#include "engine/platform/compression.h"

#include <algorithm>
#include <array>
#include <string>
#include <zlib.h>

namespace engine {
namespace {

constexpr int WindowBits(Packing packing) {
  switch (packing) {
    case Packing::Zlib:
      return 15;
    case Packing::Deflate:
      return -15;
    case Packing::Gzip:
      return 15 + 16;
  }
  return 15;
}

// zlib counts with 32 bits.
constexpr std::size_t Part = std::size_t{1} << 30;

Bytef* ForZlib(const std::byte* bytes) {
  return reinterpret_cast<Bytef*>(const_cast<std::byte*>(bytes));
}

}  // namespace

Bytes Pack(ByteView data, Packing packing) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, WindowBits(packing), 8,
                   Z_DEFAULT_STRATEGY) != Z_OK)
    throw std::runtime_error("can't pack: no memory");
  const std::unique_ptr<z_stream, decltype(&deflateEnd)> end(&stream, deflateEnd);
  Bytes packed;
  std::array<std::byte, 1 << 14> buffer;
  do {
    const ByteView part = data.first(std::min(data.size(), Part));
    data = data.subspan(part.size());
    stream.next_in = ForZlib(part.data());
    stream.avail_in = static_cast<uInt>(part.size());
    do {
      stream.next_out = ForZlib(buffer.data());
      stream.avail_out = buffer.size();
      deflate(&stream, data.empty() ? Z_FINISH : Z_NO_FLUSH);
      packed.insert(packed.end(), buffer.begin(), buffer.end() - stream.avail_out);
    } while (stream.avail_out == 0);
  } while (!data.empty());
  return packed;
}

struct Unpacker::State {
  explicit State(Packing of) : Packing(of) {
    if (inflateInit2(&Stream, WindowBits(Packing)) != Z_OK)
      throw std::runtime_error("can't unpack: no memory");
  }
  State(const State&) = delete;
  State& operator=(const State&) = delete;
  ~State() { inflateEnd(&Stream); }

  engine::Packing Packing;
  z_stream Stream{};
  bool Ended = false;
  std::array<std::byte, 1 << 16> Buffer;
};

Unpacker::Unpacker(Packing packing) : state_(std::make_unique<State>(packing)) {}
Unpacker::Unpacker(Unpacker&&) noexcept = default;
Unpacker& Unpacker::operator=(Unpacker&&) noexcept = default;
Unpacker::~Unpacker() = default;

void Unpacker::Add(ByteView packed, const std::function<void(ByteView)>& take) {
  auto& [packing, stream, ended, buffer] = *state_;
  while (!packed.empty()) {
    if (ended) {
      if (packing != Packing::Gzip) throw PackingError("packed data goes on behind its end");
      inflateReset(&stream);
      ended = false;
    }
    const ByteView part = packed.first(std::min(packed.size(), Part));
    stream.next_in = ForZlib(part.data());
    stream.avail_in = static_cast<uInt>(part.size());
    do {
      stream.next_out = ForZlib(buffer.data());
      stream.avail_out = buffer.size();
      const int result = inflate(&stream, Z_NO_FLUSH);
      if (result != Z_OK && result != Z_STREAM_END && result != Z_BUF_ERROR)
        throw PackingError(std::string("packed data is damaged: ") +
                           (stream.msg ? stream.msg : "it needs a dictionary"));
      if (stream.avail_out < buffer.size()) take({buffer.data(), buffer.size() - stream.avail_out});
      ended = result == Z_STREAM_END;
    } while (!ended && stream.avail_out == 0);
    packed = packed.subspan(part.size() - stream.avail_in);
  }
}

bool Unpacker::Complete() const {
  return state_->Ended;
}

Bytes Unpack(ByteView packed, Packing packing, std::size_t atMost) {
  Unpacker unpacker(packing);
  Bytes data;
  unpacker.Add(packed, [&](ByteView part) {
    if (part.size() > atMost - data.size())
      throw PackingError("packed data holds more than " + std::to_string(atMost) + " bytes");
    data.insert(data.end(), part.begin(), part.end());
  });
  if (!unpacker.Complete()) throw PackingError("packed data is cut off");
  return data;
}

std::uint32_t Adler32(ByteView data, std::uint32_t before) {
  if (data.empty()) return before;  // zlib would start anew
  return static_cast<std::uint32_t>(adler32_z(before, ForZlib(data.data()), data.size()));
}

}  // namespace engine
