#pragma once

#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/bytes.h"

namespace sample {

enum class Place { Media, Data, Map, Particles, Music, Beside };  // `Beside`: next to the archives

struct GameFile {
  std::string Path;
  engine::Bytes Bytes;
  Place In = Place::Media;
};
using GameFiles = std::vector<GameFile>;

// One subject of the sample game. Subjects are made side by side and share nothing; each gives the
// same files in the same order every time.
struct Subject {
  std::string_view Name;
  GameFiles (*Make)();
};
std::span<const Subject> Subjects();  // all of them; a new one is a row in subjects.cpp

// All files of the named subjects, or of all when none is named.
GameFiles MakeGameFiles(std::span<const std::string_view> subjects = {});

// Writes the archives and the files beside them; makes the folder. Tests that need no pictures save
// most of the time by naming their subjects.
enum class GameSize { Sample, Full };  // `Full`: see `GrowToFullSize`
void WriteSampleGame(const std::filesystem::path& folder, GameSize size = GameSize::Sample,
                     std::span<const std::string_view> subjects = {});

}  // namespace sample
