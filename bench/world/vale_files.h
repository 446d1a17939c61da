#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <unistd.h>

#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "sample/files/game_files.h"

// The land of the sample game with all that stands on it, written once.
inline std::shared_ptr<const gamedata::GameSnapshot> ValeFiles() {
  static const auto written = [] {
    const auto folder =
        std::filesystem::temp_directory_path() / ("vale_bench." + std::to_string(getpid()));
    constexpr std::string_view Subjects[] = {"map lists", "vale", "scenery", "ground pictures"};
    sample::WriteSampleGame(folder, sample::GameSize::Sample, Subjects);
    auto files = std::make_shared<gamedata::GameSnapshot>();
    files->Map = std::make_shared<gamedata::Pk2Archive>(folder / "Map.pk2", gamedata::FormatKeys());
    files->Data =
        std::make_shared<gamedata::Pk2Archive>(folder / "Data.pk2", gamedata::FormatKeys());
    std::filesystem::remove_all(folder);
    return files;
  }();
  return written;
}
