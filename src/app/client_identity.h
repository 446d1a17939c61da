#pragma once

#include <array>
#include <cstddef>
#include <string_view>

namespace app {

// Stands for the device's hardware address: always the same for the same device, and marked as made
// up.
std::array<std::byte, 6> MakeDeviceMac(std::string_view deviceId);

}  // namespace app
