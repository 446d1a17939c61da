#include "gamefiles/lists/game_files_list.h"

#include <algorithm>
#include <fmt/format.h>
#include <span>
#include <stdexcept>
#include <utility>

#include "engine/platform/texts.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/lists/list_fields.h"

namespace gamefiles {
namespace {

constexpr std::int64_t LeastChunk = 1024;
constexpr std::size_t DigestsInLine = 8;

using Fields = std::span<const std::string_view>;

class ListReader {
 public:
  void Take(std::string_view line) {
    const auto parts = engine::Split(line, ' ');
    const std::string_view keyword = parts[0];
    const Fields values = Fields(parts).subspan(1);
    if (keyword == "format") return TakeFormat(values);
    if (keyword == "version") return TakeVersion(values);
    if (keyword == "chunk") return TakeChunkSize(values);
    if (keyword == "pk2") return TakeArchive(values);
    if (keyword == "chunks") return TakeDigests(values);
    throw ListError(fmt::format("unknown line '{}'", line));
  }

  GameFilesList Finish(std::string title) {
    const auto require = [](bool holds, const std::string& text) {
      if (!holds) throw ListError("game files list: " + text);
    };
    require(format_ > 0, "no format line");
    require(hasVersion_, "no version line");
    require(!list_.Entries.empty(), "no pk2 line");
    for (const auto& entry : list_.Entries)
      require(std::cmp_equal(entry.ChunkDigests.size(), entry.ChunkCount()),
              fmt::format("{} has {} chunks, not {}", entry.Name, entry.ChunkDigests.size(),
                          entry.ChunkCount()));
    if (!title.empty()) list_.Title = std::move(title);
    return std::move(list_);
  }

 private:
  void TakeFormat(Fields values) {
    if (values.size() != 1) throw ListError("format takes one value");
    format_ = SmallNumberField(values[0]);
    if (format_ != 1 && format_ != 2) throw ListError(fmt::format("unknown format {}", format_));
  }

  void TakeVersion(Fields values) {
    if (values.size() != 1) throw ListError("version takes one value");
    list_.Version = SmallNumberField(values[0]);
    hasVersion_ = true;
  }

  void TakeChunkSize(Fields values) {
    if (values.size() != 1) throw ListError("chunk takes one value");
    if (list_.ChunkSize > 0 || !list_.Entries.empty())
      throw ListError("chunk comes once, before the pk2 lines");
    if (format_ != 2) throw ListError("format 2 gives the chunk size before the pk2 lines");
    const auto size = NumberField(values[0]);
    if (size < LeastChunk) throw ListError(fmt::format("a chunk of {} bytes", size));
    list_.ChunkSize = size;
  }

  void TakeArchive(Fields values) {
    if (values.size() != 5) throw ListError("a pk2 line has 6 fields");
    const auto name = NormalizeArchiveName(values[0]);
    if (!name) throw ListError(fmt::format("'{}' is not one of the five PK2s", values[0]));
    if (list_.Find(*name)) throw ListError(fmt::format("{} listed twice", *name));
    GameFilesListEntry entry{std::string(*name),
                             NumberField(values[1]),
                             DigestField(values[2]),
                             NumberField(values[3]),
                             DigestField(values[4]),
                             list_.ChunkSize,
                             {}};
    // Whoever adds up the sizes later needs no care.
    total_ = AddSizes(total_, AddSizes(entry.PackedSize, entry.Size));
    list_.Entries.push_back(std::move(entry));
  }

  void TakeDigests(Fields values) {
    if (values.size() < 3)
      throw ListError("a chunks line has a name, an index and at least one sha256");
    if (format_ != 2) throw ListError("chunks need format 2 (on a line before)");
    if (list_.ChunkSize == 0) throw ListError("chunks need format 2 and a chunk line");
    const auto name = NormalizeArchiveName(values[0]);
    const auto entry = std::find_if(list_.Entries.begin(), list_.Entries.end(),
                                    [&](const auto& known) { return name && known.Name == *name; });
    if (entry == list_.Entries.end())
      throw ListError(fmt::format("chunks of '{}' before its pk2 line", values[0]));
    if (!std::cmp_equal(NumberField(values[1]), entry->ChunkDigests.size()))
      throw ListError(fmt::format("chunks of {} out of order", entry->Name));
    for (std::string_view digest : values.subspan(2))
      entry->ChunkDigests.push_back(DigestField(digest));
    if (std::cmp_greater(entry->ChunkDigests.size(), entry->ChunkCount()))
      throw ListError(fmt::format("more chunks than {} has", entry->Name));
  }

  GameFilesList list_;
  int format_ = 0;
  bool hasVersion_ = false;
  std::int64_t total_ = 0;
};

}  // namespace

GameFilesList GameFilesList::Parse(std::string_view text) {
  ListReader reader;
  auto title =
      ReadListLines(text, "game files list", [&](std::string_view line) { reader.Take(line); });
  return reader.Finish(std::move(title));
}

std::string GameFilesList::Write() const {
  std::string text =
      fmt::format("# {}\nformat {}\nversion {}\n", Title, ChunkSize > 0 ? 2 : 1, Version);
  if (ChunkSize > 0) text += fmt::format("chunk {}\n", ChunkSize);
  for (const auto& entry : Entries) {
    text += fmt::format("pk2 {} {} {} {} {}\n", entry.Name, entry.PackedSize, entry.PackedDigest,
                        entry.Size, entry.Digest);
    if (ChunkSize == 0 || entry.ChunkDigests.empty()) continue;
    if (entry.ChunkSize != ChunkSize)
      throw std::logic_error(fmt::format("{} has no chunks of {} bytes", entry.Name, ChunkSize));
    for (std::size_t i = 0; i < entry.ChunkDigests.size(); ++i) {
      if (i % DigestsInLine == 0)
        text += fmt::format("{}chunks {} {}", i > 0 ? "\n" : "", entry.Name, i);
      text += " " + entry.ChunkDigests[i];
    }
    text += "\n";
  }
  return text;
}

const GameFilesListEntry* GameFilesList::Find(std::string_view name) const {
  for (const auto& entry : Entries)
    if (engine::EqualIgnoringCase(entry.Name, name)) return &entry;
  return nullptr;
}

}  // namespace gamefiles
