/*
 * Looks a path up through the loaded archives in a fixed order, as a slice or whole.
 */
#include "gamedata/store/game_snapshot.h"

#include "gamedata/archives/game_archive.h"

namespace gamedata {

std::optional<FileSlice> GameSnapshot::TryOpenFile(std::string_view path) const {
  // Media wins; Texts isn't searched here, and null archives are skipped.
  for (const Archive& archive : {Media, Data, Map, Particles, Music})
    if (auto file = archive ? archive->TryOpenFile(path) : std::nullopt) return file;
  return {};
}

std::optional<engine::Bytes> GameSnapshot::TryReadFile(std::string_view path) const {
  const auto file = TryOpenFile(path);
  return file ? std::optional(file->ReadAll()) : std::nullopt;
}

}  // namespace gamedata
