#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/platform/bytes.h"
#include "gamedata/archives/file_slice.h"
#include "gamedata/format_keys.h"

namespace gamedata {

class ArchiveFile;

// Game files by path, wherever they lie. Any number of threads may read at once.
class GameArchive {
 public:
  virtual ~GameArchive() = default;
  virtual std::string Name() const = 0;  // for messages
  virtual bool Exists(std::string_view path) const = 0;
  // None when there's no such file; throws when there is one that can't be read.
  virtual std::optional<FileSlice> TryOpenFile(std::string_view path) const = 0;
  std::optional<engine::Bytes> TryReadFile(std::string_view path) const;
};

class Pk2Archive : public GameArchive {
 public:
  explicit Pk2Archive(std::shared_ptr<const ArchiveFile> file);
  Pk2Archive(const std::filesystem::path& path, const FormatKeys& keys);
  std::string Name() const override;
  bool Exists(std::string_view path) const override;
  std::optional<FileSlice> TryOpenFile(std::string_view path) const override;

 private:
  std::shared_ptr<const ArchiveFile> file_;
};

// The files that a folder held when this was made, in whatever case their names are.
class FolderArchive : public GameArchive {
 public:
  // The files answer to their path within the folder, with `prefix` before it.
  explicit FolderArchive(const std::filesystem::path& folder, std::string_view prefix = {});
  std::string Name() const override { return name_; }
  bool Exists(std::string_view path) const override;
  std::optional<FileSlice> TryOpenFile(std::string_view path) const override;

 private:
  std::string name_;
  std::unordered_map<std::string, std::filesystem::path> files_;
};

// Two archives as one: what the upper one holds hides the same file of the lower one.
class LayeredArchive : public GameArchive {
 public:
  LayeredArchive(std::shared_ptr<const GameArchive> top, std::shared_ptr<const GameArchive> bottom);
  std::string Name() const override { return top_->Name(); }
  bool Exists(std::string_view path) const override;
  std::optional<FileSlice> TryOpenFile(std::string_view path) const override;

 private:
  std::shared_ptr<const GameArchive> top_, bottom_;
};

}  // namespace gamedata
