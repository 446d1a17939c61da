#pragma once

#include <filesystem>

#include "sample/files/game_files.h"

// The sample game in full size. Written once for all benchmarks that need it.
class FullSizeGame {
 public:
  static const std::filesystem::path& Folder() {
    static const FullSizeGame game;
    return game.folder_;
  }
  ~FullSizeGame() { std::filesystem::remove_all(folder_); }

 private:
  FullSizeGame() {
    std::string name = (std::filesystem::temp_directory_path() / "bench.XXXXXX").string();
    folder_ = mkdtemp(name.data());
    sample::WriteSampleGame(folder_, sample::GameSize::Full);
  }
  std::filesystem::path folder_;
};
