#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace gamefiles {

// All files of one archive, packed together.
struct ManifestZipEntry {
  std::string Archive;  // one of `ArchiveNames`
  std::int64_t Size = 0;
  std::string Digest;
  std::int32_t FileCount = 0;
  std::int64_t Unpacked = 0;
};

struct ManifestFileEntry {
  std::string Archive;
  std::int64_t Size = 0;
  std::string Digest;  // SHA-256 in hex
  std::string Name;    // its path in the archive, with "/"
};

// The host's "manifest.txt": every file inside the archives.
struct RepairManifest {
  std::string Title = "Ostmarrow game files (gamepack)";
  std::int32_t Format = 1;
  std::int32_t Version = 0;
  std::vector<ManifestZipEntry> Zips;
  std::vector<ManifestFileEntry> Files;

  // Reads and checks it; throws a ListError at the first fault.
  static RepairManifest Parse(std::string_view text);
  std::string Write() const;
};

// Neither empty nor rooted, and without "." and ".." in it.
bool IsSafePath(std::string_view path);

}  // namespace gamefiles
