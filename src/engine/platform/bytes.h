#pragma once

#include <concepts>
#include <cstddef>
#include <cstring>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Plain memory, seen as bytes or as text, and numbers in it in the order of files and packets.
namespace engine {

using Bytes = std::vector<std::byte>;
using ByteView = std::span<const std::byte>;

inline ByteView AsBytes(std::string_view text) {
  return {reinterpret_cast<const std::byte*>(text.data()), text.size()};
}
inline std::string_view AsText(ByteView bytes) {
  return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Little-endian. The caller has checked that the bytes are there.
template <class Number>
  requires std::integral<Number> || std::floating_point<Number>
Number LoadLittle(const std::byte* from) {
  Number value;
  std::memcpy(&value, from, sizeof value);
  return value;
}
template <class Number>
  requires std::integral<Number> || std::floating_point<Number>
void StoreLittle(std::byte* to, Number value) {
  std::memcpy(to, &value, sizeof value);
}

std::string ToHex(ByteView bytes);               // lower case
std::optional<Bytes> FromHex(std::string_view);  // none unless all of it is pairs of digits

}  // namespace engine
