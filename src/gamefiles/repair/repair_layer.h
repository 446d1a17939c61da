#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/files.h"

// Mended files, which lie over those of the archives: REPAIR/<archive>/<path in lower case>. Beside
// each folder a file notes the archive that it belongs to, by size and time: over any other archive
// the mended files would hide newer ones.
namespace gamefiles {

// None when the name would leave the layer.
std::optional<engine::Path> RepairedFile(const engine::Path& repairRoot, std::string_view archive,
                                         std::string_view name);

// Before the first mended file comes into a layer.
void NoteArchiveOfLayer(const engine::Path& repairRoot, std::string_view archive,
                        const engine::Path& gameRoot);

bool RemoveRepairLayer(const engine::Path& repairRoot, std::string_view archive);  // was there one?
// Removes those that were made for other archives, and names them.
std::vector<std::string> RemoveStaleRepairLayers(const engine::Path& repairRoot,
                                                 const engine::Path& gameRoot);

}  // namespace gamefiles
