#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"
#include "gamedata/file_layouts.h"
#include "gamedata/format_keys.h"

namespace sample {

// Packs one game archive: the same bytes for the same files in the same order. Any thread, one at a
// time.
class ArchiveWriter {
 public:
  // An entry written as it stands, for what a sound archive never holds.
  struct OddEntry {
    gamedata::ArchiveEntryKind Kind = gamedata::ArchiveEntryKind::File;
    std::string Name;  // Windows-1252, cut at 81 bytes
    engine::Bytes Bytes;
    std::optional<std::int64_t> Position;  // instead of the true one
    std::optional<std::uint32_t> Size;
    std::int64_t Time = 0;
  };

  explicit ArchiveWriter(gamedata::FormatKeys keys = {});

  // `path` is UTF-8 with "/" between its folders, which are made on the way; it's stored in lower
  // case. Throws when the path is taken, or can't be stored.
  void Add(std::string_view path, engine::Bytes bytes);
  void Add(std::string_view path, std::string_view text);
  void AddFolder(std::string_view path);
  void AddOdd(std::string_view folder, OddEntry entry);

  engine::Bytes Pack() const;
  // Replaces the file; throws when it can't.
  void Write(const std::filesystem::path& file) const;

 private:
  struct Entry : OddEntry {
    int Folder = -1;  // index of the folder that it stands for
  };
  struct Layout;

  int FolderAt(const std::string& path);
  Layout Place() const;
  engine::Bytes Blocks(const Layout& layout) const;

  gamedata::FormatKeys keys_;
  std::vector<std::vector<Entry>> folders_{1};
  std::map<std::string, int, std::less<>> paths_{{"", 0}};  // -1: a file
};

}  // namespace sample
