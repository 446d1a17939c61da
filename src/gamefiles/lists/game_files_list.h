#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace gamefiles {

// One archive as the host offers it: packed for the way, with digests (SHA-256 in hex) of both
// forms, and of each piece of the packed one when the list has pieces.
struct GameFilesListEntry {
  std::string Name;  // one of `ArchiveNames`
  std::int64_t PackedSize = 0;
  std::string PackedDigest;
  std::int64_t Size = 0;
  std::string Digest;
  std::int64_t ChunkSize = 0;
  std::vector<std::string> ChunkDigests;

  std::int64_t ChunkCount() const {  // that the packed size asks for
    return ChunkSize > 0 ? PackedSize / ChunkSize + (PackedSize % ChunkSize > 0) : 0;
  }
};

// The host's "gamefiles.txt": what an installed game consists of.
struct GameFilesList {
  std::string Title = "Tornvale game files";
  std::int64_t ChunkSize = 0;  // 0: none
  std::int32_t Version = 0;
  std::vector<GameFilesListEntry> Entries;

  // Throws a ListError at the first fault.
  static GameFilesList Parse(std::string_view text);
  std::string Write() const;
  const GameFilesListEntry* Find(std::string_view name) const;  // in any case; none: null
};

}  // namespace gamefiles
