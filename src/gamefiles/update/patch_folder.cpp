/*
 * Collects the files of an update in a work folder and moves them into place so that an
 * interruption at any step can be picked up again. `Begin` opens the work folder for one version,
 * `TakePart` turns each download into a finished file, `Commit` writes the list of targets, and
 * `FinishCommit` carries that list out. The state lives on the disk: a `.file` has arrived, and a
 * complete commit.txt means that the moves are decided and may be under way.
 */
#include "gamefiles/update/patch_folder.h"

#include <fmt/format.h>
#include <map>
#include <stdexcept>
#include <string>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"
#include "gamedata/version_file.h"
#include "gamefiles/update/patch_file.h"
#include "gamefiles/update/patch_target.h"

namespace gamefiles {
namespace {

constexpr std::string_view VersionWord = "version ";

std::string VersionLine(std::uint32_t version) {
  return fmt::format("{}{}\n", VersionWord, version);
}

// None when the file isn't there, or was not written to its end.
std::optional<std::string> ReadLines(const engine::Path& path) {
  const auto file = engine::ReadFileIfThere(path);
  if (!file || file->empty() || file->back() != std::byte{'\n'}) return {};
  return std::string(engine::AsText(*file));
}

struct CommitList {
  std::uint32_t Version = 0;
  std::map<std::uint32_t, std::string> Targets;
};

// Reads "version N" and lines of "id path". Only the first blank divides, so "12 Media/a b.txt"
// gives 12 and "Media/a b.txt". Paths are tested again here, because the list comes back from the
// disk.
CommitList ReadCommitList(std::string_view text) {
  CommitList list;
  for (std::string_view line : engine::SplitLines(text)) {
    if (line.starts_with(VersionWord)) {
      list.Version =
          engine::ParseInteger<std::uint32_t>(line.substr(VersionWord.size())).value_or(0);
      continue;
    }
    const auto blank = line.find(' ');
    if (blank == line.npos) continue;
    const auto id = engine::ParseInteger<std::uint32_t>(line.substr(0, blank));
    const auto path = line.substr(blank + 1);
    if (!id || !IsPatchPath(path))
      throw std::runtime_error(fmt::format("patch path outside the patch folder: {}", path));
    list.Targets[*id] = path;
  }
  return list;
}

}  // namespace

PatchFolder::PatchFolder(engine::Path root, gamedata::FormatKeys keys)
    : root_(std::move(root)), work_(root_ / ".work"), keys_(std::move(keys)) {
  // An empty root would make the paths relative to the current folder, where `Clear` and the work
  // folder's removal delete whole trees.
  if (root_.empty()) throw std::invalid_argument("no patch folder");
}

engine::Path PatchFolder::PartOf(std::uint32_t id) const {
  return work_ / (std::to_string(id) + ".part");
}

engine::Path PatchFolder::FileOf(std::uint32_t id) const {
  return work_ / (std::to_string(id) + ".file");
}

engine::Path PatchFolder::VersionFile() const {
  return root_ / "Media" / gamedata::VersionFilePath;
}

// A commit left from an earlier run is finished first, since its files still lie in the work
// folder that may be emptied below.
void PatchFolder::Begin(std::uint32_t version, const std::vector<net::PatchFile>& files) {
  try {
    FinishCommit();
  } catch (const std::runtime_error&) {
    std::filesystem::remove_all(work_);  // it never will be: everything comes anew
  }
  const auto plan = ReadLines(work_ / "list.txt");
  // Names in the work folder carry only the id, so files of another version could pass for these.
  // The compared line includes its line break: "version 1" doesn't match a list that begins with
  // "version 12".
  if (!plan || !plan->starts_with(VersionLine(version))) std::filesystem::remove_all(work_);
  engine::MakeFolders(work_);
  std::string text = VersionLine(version);
  for (const auto& file : files) text += fmt::format("{}\n", file.Id);
  engine::ReplaceFile(work_ / "list.txt", engine::AsBytes(text));
}

bool PatchFolder::HasArrived(std::uint32_t id) const {
  return exists(FileOf(id));
}

// Unpacks to a temporary name and renames afterwards, so a `.file` exists only when it is whole,
// which is what `HasArrived` relies on. The part goes last; until the rename it is the only copy.
std::uint64_t PatchFolder::TakePart(const net::PatchFile& file) {
  const auto part = PartOf(file.Id);
  const auto length = file_size(part);
  if (length != file.PackedSize)
    throw std::runtime_error(
        fmt::format("patch file {}: {} bytes, the list says {}", file.Id, length, file.PackedSize));
  const engine::Path unpacked = FileOf(file.Id).string() + ".tmp";
  UnpackPatchFile(part, unpacked);
  engine::MoveIntoPlace(unpacked, FileOf(file.Id));
  std::filesystem::remove(part);
  return file_size(FileOf(file.Id));
}

// Every file must have arrived, and `TargetOf` must accept it: a refused one has an empty path,
// which `ReadCommitList` would reject. Once commit.txt is in place the update is decided, and
// `FinishCommit` can complete it in a later run.
void PatchFolder::Commit(std::uint32_t version, const std::vector<net::PatchFile>& files) {
  std::string text = VersionLine(version);
  for (const auto& file : files) {
    if (!HasArrived(file.Id))
      throw std::runtime_error(fmt::format("patch file {} has not arrived", file.Id));
    text += fmt::format("{} {}\n", file.Id, TargetOf(file).Path);
  }
  engine::ReplaceFile(work_ / "commit.txt", engine::AsBytes(text));
}

// Can be run again after a break at any point: files already moved are passed over, and the list
// stays until everything is in place.
bool PatchFolder::FinishCommit() {
  const auto text = ReadLines(work_ / "commit.txt");
  if (!text) return false;
  const CommitList list = ReadCommitList(*text);
  for (const auto& [id, path] : list.Targets) {
    if (!HasArrived(id)) continue;  // it moved before the commit was cut off
    const auto target = engine::JoinInside(root_, path);
    if (!target) throw std::runtime_error("patch path outside the patch folder: " + path);
    engine::MakeFolders(target->parent_path());
    engine::MoveIntoPlace(FileOf(id), *target);
  }
  engine::MakeFolders(VersionFile().parent_path());
  // The version is written after all the moves, so the folder doesn't claim a version whose files
  // are still on their way.
  engine::ReplaceFile(VersionFile(), gamedata::EncodeVersionFile(list.Version, keys_));
  // The list goes before the rest, so a half-deleted work folder isn't taken for a commit to
  // finish.
  std::filesystem::remove(work_ / "commit.txt");
  std::filesystem::remove_all(work_);
  return true;
}

std::optional<std::uint32_t> PatchFolder::LayersVersion() const {
  const auto file = engine::ReadFileIfThere(VersionFile());
  return file ? gamedata::DecodeVersionFile(*file, keys_) : std::nullopt;
}

bool PatchFolder::RemoveIfStale(std::uint32_t archivesVersion) {
  const auto version = LayersVersion();
  // With archives at version 10, a folder of version 11 stays while one of 10 or 9 goes. Without a
  // readable version nothing is removed.
  if (!version || *version > archivesVersion) return false;
  Clear();
  return true;
}

void PatchFolder::Clear() {
  // The work folder lies below the root, so a download in progress goes with it.
  std::filesystem::remove_all(root_);
}

}  // namespace gamefiles
