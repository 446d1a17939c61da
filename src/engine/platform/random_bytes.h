#pragma once

#include <cstdint>
#include <span>

#include "engine/platform/bytes.h"

// From the system, fit for keys; never the same twice. Any thread. Play uses `Random` instead.
namespace engine {

void FillWithRandom(std::span<std::byte> into);
Bytes RandomBytes(std::size_t count);
std::uint64_t RandomNumber();

}  // namespace engine
