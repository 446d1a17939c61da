#include "gamedata/store/game_snapshot.h"

#include "gamedata/archives/game_archive.h"

namespace gamedata {

std::optional<engine::Bytes> GameSnapshot::TryReadFile(std::string_view path) const {
  for (const Archive& archive : {Media, Data, Map, Particles, Music})
    if (auto bytes = archive ? archive->TryReadFile(path) : std::nullopt) return bytes;
  return {};
}

}  // namespace gamedata
