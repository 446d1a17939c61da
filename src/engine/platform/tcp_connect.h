#pragma once

#include <chrono>
#include <cstdint>
#include <stop_token>
#include <string>

namespace engine {

// A connected, blocking socket, owned by the caller. Throws when no address answers in time.
int ConnectToHost(const std::string& host, std::uint16_t port,
                  std::chrono::steady_clock::time_point until, const std::stop_token& stop);

}  // namespace engine
