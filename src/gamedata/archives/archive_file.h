#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/files.h"
#include "gamedata/archives/file_slice.h"
#include "gamedata/format_keys.h"
#include "gamedata/number_index.h"
#include "gamedata/text_arena.h"

namespace gamedata {

// A folder or file of an open archive; lives as long as that.
struct ArchiveEntry {
  std::string_view Path;  // from the root down, in lower case, with "/" between its parts
  std::int64_t Position = 0;
  std::uint32_t Size = 0;
  bool IsFolder = false;
  std::uint32_t FirstChild = 0;  // of a folder, among all entries
  std::uint32_t Children = 0;
};

// "icon/" for a folder, "icon/sword.ddj (1040 bytes)" for a file.
std::string ToText(const ArchiveEntry& entry);

// One open archive. Everything but the files' bytes is read once, at opening. Paths are UTF-8 in
// any case, with "/" or "\". Any number of threads may read at once.
class ArchiveFile {
 public:
  // Throws when the file is no archive, or the keys don't fit it.
  ArchiveFile(const std::filesystem::path& path, const FormatKeys& keys);

  bool Exists(std::string_view path) const { return FindEntry(path) != nullptr; }
  const ArchiveEntry* FindEntry(std::string_view path) const;  // none: null
  engine::Bytes ReadFile(std::string_view path) const;         // throws when there's no such file
  std::optional<engine::Bytes> TryReadFile(std::string_view path) const;
  // Throws when the archive ends before the file does.
  FileSlice OpenEntry(const ArchiveEntry& entry) const;
  engine::Bytes ReadEntry(const ArchiveEntry& entry) const { return OpenEntry(entry).ReadAll(); }
  std::span<const ArchiveEntry> ListFolder(std::string_view path) const;  // "": the root
  std::span<const ArchiveEntry> AllEntries() const { return entries_; }

  const std::filesystem::path& Path() const { return path_; }
  std::string Name() const { return path_.filename().string(); }
  int FileCount() const { return static_cast<int>(entries_.size()) - folders_; }
  int FolderCount() const { return folders_; }

 private:
  class Index;
  const ArchiveEntry* Find(std::string_view normalPath) const;

  std::filesystem::path path_;
  std::shared_ptr<const engine::PositionedFile> file_;
  std::int64_t length_;
  TextArena texts_;
  std::vector<ArchiveEntry> entries_;  // the children of a folder stand together
  NumberIndex paths_;
  std::uint32_t rootChildren_ = 0;
  int folders_ = 0;
};

}  // namespace gamedata
