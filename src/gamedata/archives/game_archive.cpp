/*
 * Finds game files by path in a packed archive, in a folder on disk or in two archives laid over
 * each other. Each source supplies the opening of a slice, and reading a whole file is built on
 * that. The folder is walked once, on construction, and its lookups bring the asked path to the
 * same form as the table's keys.
 */
#include "gamedata/archives/game_archive.h"

#include <stdexcept>

#include "engine/platform/files.h"
#include "gamedata/archives/archive_file.h"
#include "gamedata/archives/archive_path.h"

namespace gamedata {

std::optional<engine::Bytes> GameArchive::TryReadFile(std::string_view path) const {
  const auto file = TryOpenFile(path);
  return file ? std::optional(file->ReadAll()) : std::nullopt;
}

Pk2Archive::Pk2Archive(std::shared_ptr<const ArchiveFile> file) : file_(std::move(file)) {}
Pk2Archive::Pk2Archive(const std::filesystem::path& path, const FormatKeys& keys)
    : file_(std::make_shared<ArchiveFile>(path, keys)) {}
std::string Pk2Archive::Name() const {
  return file_->Name();
}
bool Pk2Archive::Exists(std::string_view path) const {
  return file_->Exists(path);
}
std::optional<FileSlice> Pk2Archive::TryOpenFile(std::string_view path) const {
  const ArchiveEntry* entry = file_->FindEntry(path);
  if (!entry || entry->IsFolder) return {};
  return file_->OpenEntry(*entry);
}

FolderArchive::FolderArchive(const std::filesystem::path& folder, std::string_view prefix) {
  const std::filesystem::path inside = folder / "";  // one slash at the end, whatever was given
  // The slash makes the parent path the folder itself: "mods/ui/" gives "mods/ui", whose last part
  // is "ui".
  name_ = inside.parent_path().filename().string();
  const std::string before = NormalizePath(prefix);
  for (const auto& entry : std::filesystem::recursive_directory_iterator(inside)) {
    if (!entry.is_regular_file()) continue;
    std::string path = NormalizePath(entry.path().lexically_relative(inside).generic_string());
    if (!before.empty()) path = before + "/" + path;
    // Names that differ only in case share a key; the first one met stays, in whatever order the
    // system lists them.
    files_.emplace(std::move(path), entry.path());
  }
}

bool FolderArchive::Exists(std::string_view path) const {
  return files_.contains(NormalizePath(path));
}

std::optional<FileSlice> FolderArchive::TryOpenFile(std::string_view path) const {
  const auto found = files_.find(NormalizePath(path));
  if (found == files_.end()) return {};
  // Opened anew at each call, with the size that the file has now, not at the walk.
  const auto file = std::make_shared<engine::PositionedFile>(found->second);
  return FileSlice{file, 0, file->Size()};
}

LayeredArchive::LayeredArchive(std::shared_ptr<const GameArchive> top,
                               std::shared_ptr<const GameArchive> bottom)
    : top_(std::move(top)), bottom_(std::move(bottom)) {
  if (!top_) throw std::invalid_argument("top");
  if (!bottom_) throw std::invalid_argument("bottom");
}

bool LayeredArchive::Exists(std::string_view path) const {
  return top_->Exists(path) || bottom_->Exists(path);
}

std::optional<FileSlice> LayeredArchive::TryOpenFile(std::string_view path) const {
  // An exception from the upper archive passes through, so a file that can't be read there isn't
  // replaced by the lower one.
  if (auto file = top_->TryOpenFile(path)) return file;
  return bottom_->TryOpenFile(path);
}

}  // namespace gamedata
