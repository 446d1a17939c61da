#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"

// Files on any thread. What fails throws `std::runtime_error` with the path and the system's
// reason.
namespace engine {

using Path = std::filesystem::path;

Bytes ReadFile(const Path& path);
std::string ReadTextFile(const Path& path);  // as it is, without a leading byte order mark
std::optional<Bytes> ReadFileIfThere(const Path& path);  // none when there is no such file

void WriteFile(const Path& path, ByteView contents);
void AppendToFile(const Path& path, ByteView contents);
// Whoever reads, or starts after a crash, finds the old contents or the new ones, never a part.
enum class FileRights { Everyone, OwnerOnly };
void ReplaceFile(const Path& path, ByteView contents, FileRights rights = FileRights::Everyone);
// What a killed `ReplaceFile` has left in a folder goes, once nobody can be at work on it any more.
void DeleteRests(const Path& folder);
void MoveIntoPlace(const Path& from, const Path& to);  // in the same way

// Reads anywhere in one open file; several threads may read through it at once.
class PositionedFile {
 public:
  explicit PositionedFile(const Path& path);
  PositionedFile(PositionedFile&& other) noexcept;
  PositionedFile& operator=(PositionedFile&& other) noexcept;
  ~PositionedFile();

  std::uint64_t Size() const;
  Bytes Read(std::uint64_t position, std::size_t size) const;  // throws when the file is too short
  void Read(std::uint64_t position, std::span<std::byte> into) const;

 private:
  int file_ = -1;
  std::string name_;
};

void MakeFolders(const Path& folder);  // with parents; fine when it exists
// Files whose name fits a pattern such as "*.log" (no case), sorted by name. A missing folder holds
// none.
std::vector<Path> ListFiles(const Path& folder, std::string_view pattern = "*", bool below = false);
std::size_t DeleteFiles(const Path& folder, std::string_view pattern);
std::optional<std::uint64_t> FreeSpace(const Path& folder);  // bytes

// `relative` below `folder`, with "/" or "\" between its parts. None when it would leave the
// folder, also through a link, or when it names no file.
std::optional<Path> JoinInside(const Path& folder, std::string_view relative);
// A name from outside that may become a file name: letters, digits, "_", "-" and ".", the latter
// not first, at most 64.
bool IsSafeFileName(std::string_view name);

}  // namespace engine
