#pragma once

#include <cstdint>
#include <functional>
#include <stop_token>
#include <string>

#include "engine/platform/files.h"

namespace gamefiles {

// Thrown where work ends because somebody asked for it.
struct Cancelled {};
inline void ThrowIfStopped(const std::stop_token& stop) {
  if (stop.stop_requested()) throw Cancelled();
}

// What a file is read and written by.
inline constexpr std::size_t PieceSize = 1 << 18;

// SHA-256, in hex, of a part of a file, read piece by piece. Throws `Cancelled` when stopped.
std::string DigestOf(const engine::PositionedFile& file, std::uint64_t position, std::uint64_t size,
                     const std::stop_token& stop,
                     const std::function<void(std::uint64_t read)>& progress = {});

}  // namespace gamefiles
