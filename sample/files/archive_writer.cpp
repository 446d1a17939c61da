/*
 * Collects folders and files in memory and turns them into the bytes of one archive. Adding fills
 * a list of entries per folder and a map from path to folder index, with the root as folder 0.
 * Packing first works out every position, then writes the folder blocks with those positions and
 * enciphers them, and last appends the files' bytes in the same order.
 */
#include "sample/files/archive_writer.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/platform/blowfish.h"
#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "gamedata/archives/archive_path.h"

namespace sample {
namespace {

using gamedata::ArchiveEntryKind;
using Format = gamedata::ArchiveLayout;

// One moment for every file, so that the same game gives the same bytes: 2024-01-01.
constexpr std::int64_t FileTime = 133485408000000000;
constexpr std::string_view Writer = "TVL 01";

// Rounds up, so one entry more than a block holds takes two blocks. The minimum of 1 gives an
// empty folder a block for its parent to point at.
std::size_t BlocksOf(std::size_t entries) {
  return std::max<std::size_t>((entries + Format::EntriesPerBlock - 1) / Format::EntriesPerBlock,
                               1);
}

}  // namespace

// Where everything stands in the file: first all blocks, folder by folder, then the files.
struct ArchiveWriter::Layout {
  std::vector<std::int64_t> Folders;
  // By folder and then by entry, in step with folders_. Entries that stand for folders have a
  // number here too, which keeps the indexes equal, but Blocks doesn't use it.
  std::vector<std::vector<std::int64_t>> Files;
  std::int64_t FilesFrom = 0;
  std::int64_t End = 0;
};

ArchiveWriter::ArchiveWriter(gamedata::FormatKeys keys) : keys_(std::move(keys)) {}

// Finds the folder or makes it along with its missing parents, calling itself with the path cut at
// the last slash. The root's entry in paths_ ends this. In an empty archive "a/b" asks for "a",
// which asks for ""; then "a" becomes folder 1 and "b" folder 2.
int ArchiveWriter::FolderAt(const std::string& path) {
  if (auto found = paths_.find(path); found != paths_.end()) {
    if (found->second < 0) throw std::invalid_argument("Is a file, not a folder: " + path);
    return found->second;
  }
  const std::size_t slash = path.rfind('/');
  // The parent has to come first: this call may append folders, and the new index is read from the
  // size afterwards.
  const int parent = FolderAt(slash == std::string::npos ? "" : path.substr(0, slash));
  const int folder = static_cast<int>(folders_.size());
  folders_.emplace_back();
  Entry entry;
  entry.Kind = ArchiveEntryKind::Folder;
  // Without a slash, npos + 1 wraps to 0 and the whole path is the name.
  entry.Name = engine::ToWindows1252(path.substr(slash + 1));
  entry.Time = FileTime;
  entry.Folder = folder;
  folders_[parent].push_back(std::move(entry));
  paths_.emplace(path, folder);
  return folder;
}

void ArchiveWriter::AddFolder(std::string_view path) {
  FolderAt(gamedata::NormalizePath(path));
}

void ArchiveWriter::Add(std::string_view path, std::string_view text) {
  const auto bytes = engine::AsBytes(text);
  Add(path, engine::Bytes(bytes.begin(), bytes.end()));
}

void ArchiveWriter::Add(std::string_view path, engine::Bytes bytes) {
  const std::string stored = gamedata::NormalizePath(path);
  if (paths_.contains(stored)) throw std::invalid_argument("Is in the archive already: " + stored);
  const std::size_t slash = stored.rfind('/');
  Entry entry;
  entry.Name = engine::ToWindows1252(stored.substr(slash + 1));
  // Measured after the conversion, since the limit counts stored bytes and not those of the UTF-8
  // path.
  if (entry.Name.empty() || entry.Name.size() > Format::NameLength)
    throw std::invalid_argument("No name for an archive: " + stored);
  entry.Bytes = std::move(bytes);
  entry.Time = FileTime;
  // Throws if a part of the path is already a file: after adding "a", "a/b" is refused.
  folders_[FolderAt(slash == std::string::npos ? "" : stored.substr(0, slash))].push_back(
      std::move(entry));
  paths_.emplace(stored, -1);
}

// Skips the checks of Add and leaves no trace in paths_, so names may be doubled or overlong, and
// a later Add of the same path isn't refused.
void ArchiveWriter::AddOdd(std::string_view folder, OddEntry entry) {
  folders_[FolderAt(gamedata::NormalizePath(folder))].push_back({std::move(entry)});
}

// Two passes are needed, because the first file begins where the last folder's blocks end, and
// that is known only once all folders are counted.
ArchiveWriter::Layout ArchiveWriter::Place() const {
  Layout layout;
  std::int64_t position = Format::RootBlock;
  for (const auto& entries : folders_) {
    layout.Folders.push_back(position);
    position += static_cast<std::int64_t>(BlocksOf(entries.size())) * Format::BlockSize;
  }
  layout.FilesFrom = position;
  for (const auto& entries : folders_) {
    auto& files = layout.Files.emplace_back();
    for (const Entry& entry : entries) {
      files.push_back(position);
      position += static_cast<std::int64_t>(entry.Bytes.size());
    }
  }
  layout.End = position;
  return layout;
}

engine::Bytes ArchiveWriter::Blocks(const Layout& layout) const {
  // The vector starts as zeros, so unused entries and the rest of the header stay zero.
  engine::Bytes bytes(layout.FilesFrom);
  std::memcpy(bytes.data(), Writer.data(), Writer.size());
  std::memcpy(bytes.data() + Format::MarkOffset, Format::Mark.data(), Format::Mark.size());
  for (std::size_t folder = 0; folder < folders_.size(); ++folder) {
    const auto& entries = folders_[folder];
    std::byte* const first = bytes.data() + layout.Folders[folder];
    for (std::size_t i = 0; i < entries.size(); ++i) {
      const Entry& entry = entries[i];
      std::byte* const at = first + i * Format::EntrySize;
      // An entry for a folder points at that folder's first block, one for a file at its bytes.
      const std::int64_t position =
          entry.Folder >= 0 ? layout.Folders[entry.Folder] : layout.Files[folder][i];
      at[Format::Kind] = static_cast<std::byte>(entry.Kind);
      std::memcpy(at + Format::Name, entry.Name.data(),
                  std::min<std::size_t>(entry.Name.size(), Format::NameLength));
      engine::StoreLittle(at + Format::Time, entry.Time);
      engine::StoreLittle(at + Format::Position, entry.Position.value_or(position));
      engine::StoreLittle(at + Format::Size,
                          entry.Size.value_or(static_cast<std::uint32_t>(entry.Bytes.size())));
    }
    // Chains the blocks of a long folder: the last entry of each block but the final one gets the
    // position of the next. For block 1 that is the entry just before the first block's end. A
    // folder of one block skips the loop, and its link stays zero.
    for (std::size_t block = 1; block < BlocksOf(entries.size()); ++block) {
      const std::size_t offset = block * Format::BlockSize;
      engine::StoreLittle(first + offset - Format::EntrySize + Format::NextBlock,
                          layout.Folders[folder] + static_cast<std::int64_t>(offset));
    }
  }
  const engine::Blowfish cipher(gamedata::DeriveCipherKey(keys_));
  // Comes last, as the blocks must be finished by then. The header stays readable, and so do the
  // files, which Pack appends later.
  cipher.Encipher(std::span(bytes).subspan(Format::HeaderSize));
  return bytes;
}

engine::Bytes ArchiveWriter::Pack() const {
  const Layout layout = Place();
  engine::Bytes bytes = Blocks(layout);
  // The loops below must go through folders and entries just as Place did, or the positions stored
  // in the blocks point at the wrong bytes.
  bytes.reserve(layout.End);
  for (const auto& entries : folders_)
    for (const Entry& entry : entries)
      bytes.insert(bytes.end(), entry.Bytes.begin(), entry.Bytes.end());
  return bytes;
}

void ArchiveWriter::Write(const std::filesystem::path& file) const {
  engine::ReplaceFile(file, Pack());
}

}  // namespace sample
