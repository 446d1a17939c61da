/*
 * Keeps the folders of mended files and the notes that tie each to one state of its archive.
 * `NoteArchiveOfLayer` stores the marks of the archive, and `RemoveStaleRepairLayers` later
 * computes them again and removes each layer whose note differs. Both must build the text through
 * `MarksOf`, since the two are compared as they stand.
 */
#include "gamefiles/repair/repair_layer.h"

#include <fmt/format.h>

#include "gamedata/archives/archive_path.h"
#include "gamefiles/lists/archive_names.h"

namespace gamefiles {
namespace {

// The note lies beside the layer's folder and not in it, so deleting the folder leaves the note
// behind.
engine::Path NoteOf(const engine::Path& repairRoot, std::string_view archive) {
  return repairRoot / (std::string(archive) + ".archive");
}

// An archive that can't be asked gives "none", which is a mark like any other: a layer noted while
// its archive was missing stays until the archive appears.
std::string MarksOf(const engine::Path& archive) {
  std::error_code size, time;
  const auto bytes = std::filesystem::file_size(archive, size);
  const auto written = std::filesystem::last_write_time(archive, time);
  if (size || time) return "none\n";
  return fmt::format("{} {}\n", bytes, written.time_since_epoch().count());
}

}  // namespace

std::optional<engine::Path> RepairedFile(const engine::Path& repairRoot, std::string_view archive,
                                         std::string_view name) {
  return engine::JoinInside(repairRoot / archive, gamedata::NormalizePath(name));
}

void NoteArchiveOfLayer(const engine::Path& repairRoot, std::string_view archive,
                        const engine::Path& gameRoot) {
  engine::MakeFolders(repairRoot / archive);
  engine::ReplaceFile(NoteOf(repairRoot, archive),
                      engine::AsBytes(MarksOf(gameRoot / ArchiveFileName(archive))));
}

bool RemoveRepairLayer(const engine::Path& repairRoot, std::string_view archive) {
  const bool removed = std::filesystem::remove_all(repairRoot / archive) > 0;
  std::filesystem::remove(NoteOf(repairRoot, archive));
  return removed;
}

std::vector<std::string> RemoveStaleRepairLayers(const engine::Path& repairRoot,
                                                 const engine::Path& gameRoot) {
  std::vector<std::string> removed;
  for (std::string_view archive : ArchiveNames) {
    if (!is_directory(repairRoot / archive)) continue;
    const auto note = engine::ReadFileIfThere(NoteOf(repairRoot, archive));
    // A missing note counts like a wrong one, since nothing then tells which archive the files
    // belong to.
    if (note && engine::AsText(*note) == MarksOf(gameRoot / ArchiveFileName(archive))) continue;
    RemoveRepairLayer(repairRoot, archive);
    removed.emplace_back(archive);
  }
  return removed;
}

}  // namespace gamefiles
