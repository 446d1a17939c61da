#pragma once

#include <cstdint>
#include <string>

#include "engine/platform/bytes.h"

namespace gamedata {

// What opens a game's files. The defaults are those of the sample game: an operator sets the keys
// of his own archives.
struct FormatKeys {
  enum class Operation : std::uint8_t { Xor, Add, Subtract };

  static constexpr std::size_t SkillCipherSize = 495;  // bytes

  std::string ArchiveKey = "502734";
  std::string ArchiveBaseKey = "TORNVALE01";  // ten bytes
  Operation KeyOperation = Operation::Xor;    // joins the two
  std::string VersionFileKey = "QUERNWAY";
  std::string
      SkillDataCipher;  // 990 hexadecimal digits; empty: enciphered skill tables are skipped
};

// The Blowfish key of the archives' entry blocks. Throws when a key is empty.
engine::Bytes DeriveCipherKey(const FormatKeys& keys);

}  // namespace gamedata
