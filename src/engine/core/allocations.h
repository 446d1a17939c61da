#pragma once

#include <cstdint>

namespace engine {

// What this thread has taken from the heap so far. Who wants to know about a piece of work asks
// before and after it.
struct Allocations {
  std::int64_t Count = 0;
  std::int64_t Bytes = 0;

  static Allocations SoFar();
};

}  // namespace engine
