/*
 * Joins the archive key with the base key byte by byte into a cipher key of at most 56 bytes, the
 * longest that Blowfish takes; what goes beyond is dropped.
 */
#include "gamedata/format_keys.h"

#include <algorithm>
#include <stdexcept>

namespace gamedata {

engine::Bytes DeriveCipherKey(const FormatKeys& keys) {
  constexpr std::size_t longestKey = 56;
  const std::string& base = keys.ArchiveBaseKey;
  // An empty base would also make the `%` below divide by zero.
  if (keys.ArchiveKey.empty() || base.empty()) throw std::runtime_error("An archive key is empty");
  engine::Bytes key(std::min(keys.ArchiveKey.size(), longestKey));
  for (std::size_t i = 0; i < key.size(); ++i) {
    const int a = static_cast<unsigned char>(keys.ArchiveKey[i]);
    const int b = static_cast<unsigned char>(base[i % base.size()]);
    switch (keys.KeyOperation) {
      case FormatKeys::Operation::Xor:
        key[i] = std::byte(a ^ b);
        break;
      case FormatKeys::Operation::Add:
        key[i] = std::byte((a + b) & 0xff);
        break;
      case FormatKeys::Operation::Subtract:
        // Wraps around: 3 - 5 is -2, which becomes 254.
        key[i] = std::byte((a - b) & 0xff);
        break;
    }
  }
  return key;
}

}  // namespace gamedata
