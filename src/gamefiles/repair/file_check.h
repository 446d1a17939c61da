#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <stop_token>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/files.h"
#include "gamedata/format_keys.h"
#include "gamefiles/lists/repair_manifest.h"

namespace gamefiles {

enum class FileCheckResult : std::uint8_t { Fine, Missing, WrongSize, WrongDigest };

// `deep` compares the digest too, not only the size.
FileCheckResult CheckLooseFile(const engine::Path& path, std::int64_t size, std::string_view digest,
                               bool deep, const std::stop_token& stop = {});

// The installed game: archives, and the files mended beside them, which count in their place.
struct InstalledFiles {
  engine::Path Root, RepairRoot;
  gamedata::FormatKeys Keys;
};

struct CheckedFiles {
  std::vector<FileCheckResult> Results;  // in the manifest's order
  std::set<std::string> LostArchives;    // missing, or not to be opened
};

// Reads each archive from its front to its end and compares every file by its digest, on several
// cores and in constant memory. `checked` hears of each file, from any of the threads. Ends early,
// without a meaning, once `stop` asks for it.
CheckedFiles CheckManifestFiles(const std::vector<ManifestFileEntry>& files,
                                const InstalledFiles& installed, const std::stop_token& stop,
                                const std::function<void(const ManifestFileEntry&)>& checked);

}  // namespace gamefiles
