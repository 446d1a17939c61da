#pragma once

#include <cstdint>

// Things whose use takes a while.
namespace net {

struct TeleportCancelled {
  std::uint8_t Result = 1;
  void Fields(auto& f) { f("Result", Result); }
};

// The bar of a thing whose skill is cast has run out.
struct ItemCastDone {
  void Fields(auto&) {}
};

}  // namespace net
