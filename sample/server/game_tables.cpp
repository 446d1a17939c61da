/*
 * Builds the sample game's tables wholly in memory and reads them through the ordinary archive
 * interface. The generated files are written one after another into one memfd, and slices_
 * remembers where each lies in it. Get() builds the single GameTables on first use; its
 * constructor needs the archive while LoadReferenceData runs and keeps the resulting data_.
 */
#include "sample/server/game_tables.h"

#include <stdexcept>
#include <sys/mman.h>
#include <unistd.h>
#include <unordered_map>

#include "gamedata/archives/archive_path.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/format_keys.h"
#include "gamedata/tables/table_files.h"
#include "sample/files/game_files.h"

namespace sample {
namespace {

// Files that lie nowhere but in memory.
class MemoryArchive : public gamedata::GameArchive {
 public:
  explicit MemoryArchive(const GameFiles& files) {
    const int memory = memfd_create("tables", MFD_CLOEXEC);
    file_ = std::make_shared<engine::PositionedFile>("/proc/self/fd/" + std::to_string(memory));
    std::uint64_t end = 0;
    for (const GameFile& file : files) {
      if (write(memory, file.Bytes.data(), file.Bytes.size()) !=
          static_cast<ssize_t>(file.Bytes.size()))
        throw std::runtime_error("No memory for the game's tables");
      // The offset is the sum of the sizes written before: files of 10 and 20 bytes start at 0 and
      // 10. A path that comes twice after normalizing points to its later bytes.
      slices_[gamedata::NormalizePath(file.Path)] = {file_, end, file.Bytes.size()};
      end += file.Bytes.size();
    }
    // Anonymous memory lasts while a descriptor to it is open, so from here on it hangs on file_,
    // which the slices share.
    close(memory);
  }
  std::string Name() const override { return "Sample game"; }
  bool Exists(std::string_view path) const override {
    return slices_.contains(gamedata::NormalizePath(path));
  }
  std::optional<gamedata::FileSlice> TryOpenFile(std::string_view path) const override {
    const auto found = slices_.find(gamedata::NormalizePath(path));
    return found == slices_.end() ? std::nullopt : std::optional(found->second);
  }

 private:
  std::shared_ptr<const engine::PositionedFile> file_;
  std::unordered_map<std::string, gamedata::FileSlice> slices_;
};

}  // namespace

const GameTables& GameTables::Get() {
  static const GameTables tables;
  return tables;
}

GameTables::GameTables() {
  constexpr std::string_view Subjects[] = {"creatures", "items", "skills",   "levels", "places",
                                           "quests",    "shops", "features", "texts"};
  const MemoryArchive archive(MakeGameFiles(Subjects));
  data_ = gamedata::LoadReferenceData(gamedata::TableFiles(archive), {},
                                      gamedata::TextLanguage::English);
}

}  // namespace sample
