/*
 * Derives a stable six-byte address from a device id, and picks the client version from three
 * sources in turn.
 */
#include "net/session/client_identity.h"

#include <algorithm>
#include <string>

#include "engine/platform/digests.h"
#include "engine/platform/numbers.h"
#include "net/session/game_session_settings.h"

namespace net {

std::array<std::byte, 6> MakeDeviceMac(std::string_view deviceId) {
  // The address is the start of this digest, so changing the prefix gives every device another
  // one.
  auto digest = engine::Sha256(engine::AsBytes("tvmobil" + std::string(deviceId)));
  std::array<std::byte, 6> mac;
  std::copy_n(digest.begin(), mac.size(), mac.begin());
  // One device's address, given locally.
  mac[0] = (mac[0] & std::byte{0xFE}) | std::byte{0x02};
  return mac;
}

std::uint32_t ChooseClientVersion(std::string_view wanted, std::optional<std::uint32_t> installed) {
  auto version = engine::ParseInteger<std::uint32_t>(wanted);
  // Text that is no number falls through to the installed version, and so does 0.
  if (version && *version != 0) return *version;
  return installed.value_or(GameSessionSettings{}.ClientVersion);
}

}  // namespace net
