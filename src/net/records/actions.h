#pragma once

#include <cstdint>

#include "net/records/result.h"

// What the own character is asked to do to others.
namespace net {

struct Attack {
  std::uint32_t TargetId = 0;  // until it is cancelled
  void Fields(auto& f) { f("TargetId", TargetId); }
};

struct CancelAction : Empty {};

struct Berserk : Empty {};  // with a full gauge

}  // namespace net
