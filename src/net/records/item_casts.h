#pragma once

#include <cstdint>

#include "net/records/result.h"

// Things whose use takes a while.
namespace net {

struct ItemCastDone : Empty {};  // the time of a thing's skill is over

struct TeleportCancelled {
  std::uint8_t Result = 1;
  void Fields(auto& f) { f("Result", Result); }
};

}  // namespace net
