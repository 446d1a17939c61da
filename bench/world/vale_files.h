/*
 * Writes part of the sample game into a temporary folder, opens its two archives and shares the
 * snapshot with whoever asks. The work is done once, at the first call.
 */
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <unistd.h>

#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "sample/files/game_files.h"

// A folder with the land of the sample game and all that stands on it, for as long as this lives.
class ValeFolder {
 public:
  // The process id in the name keeps two runs at the same time out of each other's folder.
  ValeFolder()
      : Path(std::filesystem::temp_directory_path() / ("vale_bench." + std::to_string(getpid()))) {
    constexpr std::string_view Subjects[] = {"map lists", "vale", "scenery", "ground pictures"};
    sample::WriteSampleGame(Path, sample::GameSize::Sample, Subjects);
  }
  // A copy would remove the folder a second time, while the other still counts on it.
  ValeFolder(const ValeFolder&) = delete;
  ValeFolder& operator=(const ValeFolder&) = delete;
  ~ValeFolder() { std::filesystem::remove_all(Path); }

  const std::filesystem::path Path;
};

inline std::shared_ptr<const gamedata::GameSnapshot> ValeFiles() {
  // The folder is deleted as the lambda returns, so the archives must be able to serve their
  // content without finding the files by path again.
  static const auto written = [] {
    const ValeFolder folder;
    auto files = std::make_shared<gamedata::GameSnapshot>();
    files->Map =
        std::make_shared<gamedata::Pk2Archive>(folder.Path / "Map.pk2", gamedata::FormatKeys());
    files->Data =
        std::make_shared<gamedata::Pk2Archive>(folder.Path / "Data.pk2", gamedata::FormatKeys());
    return files;
  }();
  return written;
}
