/*
 * Derives a six-byte address from the device id alone, so nothing has to be stored to get the same
 * one again.
 */
#include "app/client_identity.h"

#include <algorithm>
#include <string>

#include "engine/platform/digests.h"

namespace app {

std::array<std::byte, 6> MakeDeviceMac(std::string_view deviceId) {
  const auto digest = engine::Sha256(engine::AsBytes("tvmobil" + std::string(deviceId)));
  std::array<std::byte, 6> mac;
  std::copy_n(digest.begin(), mac.size(), mac.begin());
  // Clears the lowest bit and sets the next: a digest byte 0xB5 becomes 0xB6.
  mac[0] = (mac[0] & std::byte{0xFE}) | std::byte{0x02};  // local, and for one receiver
  return mac;
}

}  // namespace app
