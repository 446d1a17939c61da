#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string_view>

// By what the servers know this client; the app puts both into GameSessionSettings.
namespace net {

// Stands for the hardware address: the same for a device always, and marked as made up.
std::array<std::byte, 6> MakeDeviceMac(std::string_view deviceId);

// The version on the command line when it is one, else that of the installed game data, else the
// settings' default.
std::uint32_t ChooseClientVersion(std::string_view wanted, std::optional<std::uint32_t> installed);

}  // namespace net
