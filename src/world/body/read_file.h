#pragma once

#include <fmt/format.h>
#include <stdexcept>
#include <string_view>

#include "gamedata/archives/game_archive.h"
#include "gamedata/formats/format_reader.h"

namespace world {

// Throws when the file is missing or damaged.
template <class File>
File ReadFrom(const gamedata::GameArchive& data, std::string_view path) {
  const auto bytes = data.TryReadFile(path);
  if (!bytes) throw std::runtime_error(fmt::format("Missing {}", path));
  return gamedata::ReadFormat<File>(*bytes);
}

}  // namespace world
