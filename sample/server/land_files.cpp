/*
 * Opens the map and data archives in the game's folder and returns both in one shared snapshot, of
 * which no other member is filled in here.
 */
#include "sample/server/land_files.h"

#include "gamedata/archives/game_archive.h"
#include "gamedata/format_keys.h"
#include "gamedata/store/game_snapshot.h"

namespace sample {

std::shared_ptr<const gamedata::GameSnapshot> OpenLand(const std::filesystem::path& game) {
  auto files = std::make_shared<gamedata::GameSnapshot>();
  files->Map = std::make_shared<gamedata::Pk2Archive>(game / "Map.pk2", gamedata::FormatKeys{});
  files->Data = std::make_shared<gamedata::Pk2Archive>(game / "Data.pk2", gamedata::FormatKeys{});
  return files;
}

}  // namespace sample
