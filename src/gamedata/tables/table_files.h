#pragma once

#include <functional>
#include <optional>
#include <stop_token>
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/archives/game_archive.h"
#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

// The folder of text tables in an archive, for one load. Any number of threads may read at once.
class TableFiles {
 public:
  // Hears the name of each table that is read, on the thread that reads it.
  using Progress = std::function<void(std::string_view name)>;

  explicit TableFiles(const GameArchive& archive, Progress progress = {},
                      std::stop_token stop = {});

  // None when the archive lacks it. Throws once the load is to stop.
  std::optional<engine::Bytes> Read(std::string_view name) const;
  // Of the few that lie outside of the folder, by its whole path.
  std::optional<engine::Bytes> ReadBeside(std::string_view path) const;
  std::optional<TextTableReader> Open(std::string_view name) const;

  // Some tables lie in several parts, named line by line in a file.
  std::vector<std::string> PartsOf(
      std::string_view list) const;  // throws when there's no such file
  std::vector<std::string> PartsIfThere(std::string_view list) const;

 private:
  std::optional<FileSlice> Find(std::string_view name) const;

  const GameArchive& archive_;
  Progress progress_;
  std::stop_token stop_;
};

}  // namespace gamedata
