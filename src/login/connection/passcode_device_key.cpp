/*
 * Reads a 16-byte key from its file, else from the preferences, else makes a random one, and
 * writes a key that did not come from the file into it. The preferences entry goes only once the
 * file holds the key, so a failed write leaves it in place.
 */
#include "login/connection/passcode_device_key.h"

#include <algorithm>
#include <optional>
#include <string>

#include "engine/log/log.h"
#include "engine/platform/bytes.h"
#include "engine/platform/random_bytes.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"

namespace login {
namespace {

using Key = std::array<std::byte, 16>;
constexpr const char* OlderPlace = "tornvale.passcode.device";

std::optional<Key> ReadKey(std::string_view text) {
  const auto bytes = engine::FromHex(engine::Trim(text));
  Key key;
  // Sixteen bytes are 32 hex digits; text of another length counts as no key, and the next source
  // is tried.
  if (!bytes || bytes->size() != key.size()) return std::nullopt;
  std::ranges::copy(*bytes, key.begin());
  return key;
}

}  // namespace

std::array<std::byte, 16> PasscodeDeviceKey(const engine::Path& file, engine::Preferences& older) {
  std::optional<Key> key;
  engine::Guarded([&] {
    if (const auto kept = engine::ReadFileIfThere(file)) key = ReadKey(engine::AsText(*kept));
  });
  if (!key) {
    key = ReadKey(older.Text(OlderPlace));
    if (!key) engine::FillWithRandom(key.emplace());
    try {
      engine::ReplaceFile(file, engine::AsBytes(engine::ToUpper(engine::ToHex(*key))),
                          engine::FileRights::OwnerOnly);
    } catch (const std::exception& error) {
      engine::LogWarning(std::string("Servers know this device for this run only: ") +
                         error.what());
      return *key;  // the older place still has it
    }
  }
  // Also reached when the file was good from the start, which clears an entry left from before.
  if (older.Has(OlderPlace)) {
    older.Delete(OlderPlace);
    older.Save();
  }
  return *key;
}

}  // namespace login
