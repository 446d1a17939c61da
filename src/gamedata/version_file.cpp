/*
 * Reads and writes a small file that holds the game's version as decimal text, and decides which
 * version the client reports. The file is a plain little-endian length of four bytes followed by
 * the text, enciphered with Blowfish in units of eight bytes. Decoding and encoding share the key
 * in FormatKeys and the same rounding to whole units, so a change to one side must be made to the
 * other. ClientVersion sits on top and turns a failed decode into a fallback instead of an error.
 */
#include "gamedata/version_file.h"

#include <algorithm>
#include <limits>
#include <string>

#include "engine/platform/blowfish.h"
#include "engine/platform/numbers.h"
#include "gamedata/file_layouts.h"
#include "gamedata/format_keys.h"

namespace gamedata {
namespace {

// The last resort of ClientVersion, used when neither the switch nor the file gives a version.
constexpr std::uint32_t OwnVersion = 235;
constexpr std::size_t LengthSize = 4;
constexpr std::size_t Unit = 8;  // of the cipher

// Rounds up to a multiple of the cipher's unit: 1 and 8 give 8, 9 gives 16, 0 stays 0. The sum
// would wrap for lengths near the top of size_t, so callers pass lengths that are already bounded.
std::size_t InWholeUnits(std::size_t length) {
  return (length + Unit - 1) / Unit * Unit;
}

}  // namespace

// Checks the sizes before it touches the bytes they describe, then deciphers a copy and reads the
// digits at its front. Whatever doesn't fit gives no version, so callers need not tell a short
// file from a wrong one.
std::optional<std::uint32_t> DecodeVersionFile(engine::ByteView file, const FormatKeys& keys) {
  // The least that can hold a version is 12 bytes, the length and one unit. This also makes the
  // read of the length and the subtraction below stay in range.
  if (file.size() < LengthSize + Unit) return {};
  // Read as signed, so a length with its top bit set is negative and falls to the check for less
  // than 1.
  const auto length = engine::LoadLittle<std::int32_t>(file.data());
  if (length < 1 || length > VersionFileSize - static_cast<int>(LengthSize)) return {};
  // The units must be there whole, not just the text: a length of 9 needs 16 bytes after the
  // length field. Bytes beyond those units are ignored.
  if (InWholeUnits(length) > file.size() - LengthSize) return {};
  const auto enciphered = file.subspan(LengthSize, InWholeUnits(length));
  // A copy, because Decipher works in place and the file is only lent to this function.
  engine::Bytes plain(enciphered.begin(), enciphered.end());
  engine::Blowfish(engine::AsBytes(keys.VersionFileKey)).Decipher(plain);

  // The last unit may run past the text, so what was deciphered beyond the length is cut off.
  const std::string_view text = engine::AsText(plain).substr(0, length);
  // Takes the leading digits and ignores what follows, such as zero padding. If the text is digits
  // to its end, find_first_not_of gives npos and substr keeps it whole.
  const std::string_view digits = text.substr(0, text.find_first_not_of("0123456789"));
  // Wider than the result, so that the limit can be checked after each digit before anything
  // wraps: 4294967295 passes, 4294967296 gives none.
  std::uint64_t version = 0;
  for (char digit : digits) {
    version = version * 10 + (digit - '0');
    if (version > std::numeric_limits<std::uint32_t>::max()) return {};
  }
  // Without this, text that starts with no digit would pass as version 0.
  if (digits.empty()) return {};
  return static_cast<std::uint32_t>(version);
}

// The reverse of DecodeVersionFile. The result has VersionFileSize bytes whatever the version, of
// which only the units of the text are enciphered.
engine::Bytes EncodeVersionFile(std::uint32_t version, const FormatKeys& keys) {
  std::string text = std::to_string(version);
  // The stored length is at least one unit: 235 is stored with length 8, while the ten digits of
  // 4294967295 are stored with length 10 and fill two units.
  const std::size_t length = std::max(text.size(), Unit);
  // Pads with zero characters, which are not digits, so the decoder stops at the end of the number
  // even where the length counts padding.
  text.resize(InWholeUnits(length));
  engine::Bytes file(VersionFileSize);
  engine::StoreLittle(file.data(), static_cast<std::int32_t>(length));
  std::copy_n(engine::AsBytes(text).data(), text.size(), file.data() + LengthSize);
  // The length stays readable, since the decoder needs it to know how much to decipher.
  engine::Blowfish(engine::AsBytes(keys.VersionFileKey))
      .Encipher(std::span(file).subspan(LengthSize, text.size()));
  return file;
}

// The sources are tried in order and the first usable one wins. An empty file argument and a file
// that doesn't decode both end at OwnVersion.
std::uint32_t ClientVersion(std::string_view switchText, const std::optional<engine::Bytes>& file,
                            const FormatKeys& keys) {
  // A switch of 0 counts as not given, like text that is no number, and the file is asked next.
  if (const auto version = engine::ParseInteger<std::uint32_t>(switchText); version && *version)
    return *version;
  if (!file) return OwnVersion;
  return DecodeVersionFile(*file, keys).value_or(OwnVersion);
}

}  // namespace gamedata
