/*
 * Opens an archive by reading its enciphered folders once, then answers look-ups and reads from
 * the entries it keeps. The constructor checks the header and lets Index walk the folders, which
 * fills entries_, texts_, paths_ and the counts. From then on the const methods only read them:
 * Find gets from a path to its entry by hash, and OpenEntry gets from an entry to its slice of the
 * file.
 */
#include "gamedata/archives/archive_file.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <stdexcept>
#include <unordered_set>

#include "engine/platform/blowfish.h"
#include "engine/platform/texts.h"
#include "gamedata/archives/archive_path.h"
#include "gamedata/file_layouts.h"

namespace gamedata {
namespace {

using Layout = ArchiveLayout;

// Deciphers an entry only as far as it's read: half of the work of opening an archive is here.
class EntryReader {
 public:
  // Deciphers in place, at first only the 8 bytes that hold the kind, so an empty entry costs no
  // more than that.
  EntryReader(const engine::Blowfish& cipher, std::span<std::byte> entry)
      : cipher_(cipher), entry_(entry) {
    cipher.Decipher(entry.first(Unit));
  }

  // Any kind but folder and file counts as empty, unknown values included.
  bool IsEmpty() const { return !IsFolder() && Kind() != ArchiveEntryKind::File; }
  bool IsFolder() const { return Kind() == ArchiveEntryKind::Folder; }
  // Windows-1252.
  std::string_view Name() {
    // `readable` is the end of what is deciphered; when `end` reaches it, 8 more bytes follow. A
    // name whose zero is at byte 13 needs only bytes 8 to 15. Call this once for an entry, as a
    // second call would decipher the same bytes again.
    std::size_t readable = Unit, end = Layout::Name;
    for (; end < Layout::Name + Layout::NameLength; ++end) {
      if (end == readable) {
        cipher_.Decipher(entry_.subspan(readable, Unit));
        readable += Unit;
      }
      if (entry_[end] == std::byte{0}) break;
    }
    return engine::AsText(entry_.subspan(Layout::Name, end - Layout::Name));
  }
  // Rounds down to the start of a unit, since the cipher works on whole ones: an offset of 13
  // would give 8.
  void ReadNumbers() { cipher_.Decipher(entry_.subspan(Layout::Time / Unit * Unit)); }
  template <class Number>
  Number At(int offset) const {
    return engine::LoadLittle<Number>(&entry_[offset]);
  }

 private:
  static constexpr std::size_t Unit = 8;
  ArchiveEntryKind Kind() const { return static_cast<ArchiveEntryKind>(entry_[Layout::Kind]); }
  const engine::Blowfish& cipher_;
  std::span<std::byte> entry_;
};

}  // namespace

// Reads all folders of an archive that is being opened: a folder's whole chain of blocks, then what
// lies below it.
class ArchiveFile::Index {
 public:
  Index(ArchiveFile& archive, const FormatKeys& keys)
      : archive_(archive), cipher_(DeriveCipherKey(keys)) {}

  void Read() {
    // The root's entries have to come first, because ListFolder takes them from the front.
    archive_.rootChildren_ = ReadChain(Layout::RootBlock, {});
    QueueFoldersOf(0, archive_.rootChildren_);
    while (!waiting_.empty()) {
      const std::uint32_t folder = waiting_.back();
      waiting_.pop_back();
      // What ReadChain appends from here on are this folder's children, side by side. With 10
      // entries before and 3 added, FirstChild is 10 and Children is 3.
      const auto first = static_cast<std::uint32_t>(archive_.entries_.size());
      const std::uint32_t count =
          ReadChain(archive_.entries_[folder].Position, archive_.entries_[folder].Path);
      // Looked up by number again: ReadChain lets entries_ grow, which may move it, so a reference
      // from before would dangle.
      archive_.entries_[folder].FirstChild = first;
      archive_.entries_[folder].Children = count;
      QueueFoldersOf(first, count);
    }
  }

 private:
  void QueueFoldersOf(std::uint32_t first, std::uint32_t count) {
    // Backwards, as the last one pushed is read first: of 4 to 6, folder 4 is taken next. The test
    // comes before the decrement, so it also ends when `first` is 0.
    for (std::uint32_t i = first + count; i-- > first;)
      if (archive_.entries_[i].IsFolder && archive_.entries_[i].Position > 0) waiting_.push_back(i);
  }

  // Answers how many entries it found. A block that was read before ends the chain.
  std::uint32_t ReadChain(std::int64_t offset, std::string_view folder) {
    const std::size_t before = archive_.entries_.size();
    // read_ covers the whole archive, so blocks that point back at each other can't loop for ever.
    while (offset > 0 && read_.insert(offset).second) {
      // The subtraction keeps a huge offset from overflowing, which adding the block size to it
      // could do.
      if (offset > archive_.length_ - Layout::BlockSize)
        throw std::runtime_error(
            fmt::format("{}: PK2 block outside file at {} (wrong key?)", archive_.Name(), offset));
      archive_.file_->Read(offset, block_);
      offset = ReadBlock(folder);
    }
    return static_cast<std::uint32_t>(archive_.entries_.size() - before);
  }

  std::int64_t ReadBlock(std::string_view folder) {
    std::int64_t next = 0;
    for (int i = 0; i < Layout::EntriesPerBlock; ++i) {
      const bool isLast = i == Layout::EntriesPerBlock - 1;
      EntryReader entry(cipher_,
                        std::span(block_).subspan(i * Layout::EntrySize, Layout::EntrySize));
      // The last entry holds the offset of the next block even when it is empty itself, so it
      // isn't skipped.
      if (entry.IsEmpty() && !isLast) continue;
      entry.ReadNumbers();
      if (isLast) next = entry.At<std::int64_t>(Layout::NextBlock);
      if (!entry.IsEmpty()) Add(entry, folder);
    }
    return next;
  }

  void Add(EntryReader& entry, std::string_view folder) {
    std::string_view name = entry.Name();
    std::string decoded;
    // Plain ASCII is the same in UTF-8 and needs no conversion. `decoded` stands outside the
    // branch because `name` then points into it.
    if (std::any_of(name.begin(), name.end(), [](char c) { return c & 0x80; }))
      name = decoded = engine::FromWindows1252(name);
    // "." and ".." name folders that are reached already and aren't children.
    if (name.empty() || name == "." || name == "..") return;
    path_ = folder;
    if (!folder.empty()) path_ += '/';
    AppendLowerCase(path_, name);
    if (archive_.Find(path_)) return;  // the first of a path counts

    ArchiveEntry& added = archive_.entries_.emplace_back();
    // The entry needs a kept copy, as path_ is overwritten for the next one.
    added.Path = archive_.texts_.Keep(path_);
    added.Position = entry.At<std::int64_t>(Layout::Position);
    added.Size = entry.At<std::uint32_t>(Layout::Size);
    added.IsFolder = entry.IsFolder();
    archive_.folders_ += added.IsFolder;
    const auto hashOf = [this](std::uint32_t number) {
      return NumberIndex::HashOf(archive_.entries_[number].Path);
    };
    const auto number = static_cast<std::uint32_t>(archive_.entries_.size() - 1);
    // The entry must have its path by now, since hashOf reads it from entries_.
    archive_.paths_.Add(hashOf(number), number, hashOf);
  }

  ArchiveFile& archive_;
  engine::Blowfish cipher_;
  std::array<std::byte, Layout::BlockSize> block_;
  std::unordered_set<std::int64_t> read_;
  std::vector<std::uint32_t> waiting_;  // folders, the next one last
  std::string path_;
};

std::string ToText(const ArchiveEntry& entry) {
  if (entry.IsFolder) return std::string(entry.Path) + "/";
  return fmt::format("{} ({} bytes)", entry.Path, entry.Size);
}

ArchiveFile::ArchiveFile(const std::filesystem::path& path, const FormatKeys& keys)
    : path_(path),
      file_(std::make_shared<engine::PositionedFile>(path)),
      length_(static_cast<std::int64_t>(file_->Size())) {
  // Zeros remain if the file is shorter than the header, so the mark decides and not a failed
  // read.
  std::array<std::byte, Layout::HeaderSize> header{};
  if (length_ >= Layout::HeaderSize) file_->Read(0, header);
  if (engine::AsText(header).substr(Layout::MarkOffset, Layout::Mark.size()) != Layout::Mark)
    throw std::runtime_error(Name() + " is not a PK2 archive");
  Index(*this, keys).Read();
  // No entry is added after this, so pointers and spans into entries_ hold as long as the archive
  // does.
  entries_.shrink_to_fit();
}

// Expects a path in normal form. Different paths may share a hash, so the whole path is compared
// as well.
const ArchiveEntry* ArchiveFile::Find(std::string_view normalPath) const {
  const auto found = paths_.Find(NumberIndex::HashOf(normalPath), [&](std::uint32_t number) {
    return entries_[number].Path == normalPath;
  });
  return found ? &entries_[*found] : nullptr;
}

const ArchiveEntry* ArchiveFile::FindEntry(std::string_view path) const {
  return Find(NormalizePath(path));
}

engine::Bytes ArchiveFile::ReadFile(std::string_view path) const {
  if (auto bytes = TryReadFile(path)) return std::move(*bytes);
  throw std::runtime_error(fmt::format("Not in {}: {}", Name(), path));
}

std::optional<engine::Bytes> ArchiveFile::TryReadFile(std::string_view path) const {
  const ArchiveEntry* entry = FindEntry(path);
  if (!entry || entry->IsFolder) return {};
  return ReadEntry(*entry);
}

FileSlice ArchiveFile::OpenEntry(const ArchiveEntry& entry) const {
  // An empty file has no bytes to find, so its position isn't looked at.
  if (entry.Size == 0) return {};
  // In an archive of 1000 bytes, a file of 100 may start at 900 at the latest.
  if (entry.Position < 0 || entry.Position > length_ - static_cast<std::int64_t>(entry.Size))
    throw std::runtime_error(fmt::format("{} ends before {}", Name(), ToText(entry)));
  return {file_, static_cast<std::uint64_t>(entry.Position), entry.Size};
}

std::span<const ArchiveEntry> ArchiveFile::ListFolder(std::string_view path) const {
  const ArchiveEntry* folder = FindEntry(path);
  // A file has 0 for both numbers, so listing it gives an empty span.
  if (folder) return std::span(entries_).subspan(folder->FirstChild, folder->Children);
  // The root has no entry of its own and is known by its empty path; any other unknown path lists
  // nothing.
  return std::span(entries_).first(NormalizePath(path).empty() ? rootChildren_ : 0);
}

}  // namespace gamedata
