#pragma once

#include <cstdint>

#include "engine/platform/files.h"

namespace sample {

struct HostTree {
  std::int32_t Version = 1;
  std::int64_t ChunkSize = 1 << 20;  // of the packed archives; 0: the list has no chunks
  bool SingleFiles = true;           // manifest.txt, files/ and the packages of all files
};

// Writes what a game-files host serves for the archives in `game`: the lists, every archive packed,
// and every file in them by itself. Makes the folder.
void WriteHostTree(const engine::Path& game, const engine::Path& folder, const HostTree& tree = {});

}  // namespace sample
