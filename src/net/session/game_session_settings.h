#pragma once

#include <array>
#include <chrono>
#include <cstddef>
#include <cstdint>
#include <string>

namespace net {

struct GameSessionSettings {
  std::uint8_t ContentId = 22;
  std::string ModuleName = "SR_Client";
  std::uint32_t ClientVersion = 235;  // of the installed game data
  std::chrono::milliseconds ConnectTimeOut{8'000};
  std::chrono::milliseconds KeepAlive{5'000};
  // A network that takes no more bytes has vanished: with the keep-alive, known within half a
  // minute.
  std::chrono::milliseconds Unconfirmed{20'000};
  bool PlainLogin = false;  // also to servers without a cipher, where everybody can read it
  std::array<std::byte, 6> Device{};  // stands for the device's hardware address
  std::string GuardDevice;            // told to the agent when there is one
};

}  // namespace net
