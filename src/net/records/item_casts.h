#pragma once

#include <cstdint>

// Things whose use takes a while.
namespace net {

struct TeleportCancelled {
  std::uint8_t Result = 1;
  void Fields(auto& f) { f("Result", Result); }
};

}  // namespace net
