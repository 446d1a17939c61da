#pragma once

#include <memory>
#include <string>
#include <vector>

#include "gamedata/formats/map_lists.h"

namespace gamedata {
class GameArchive;
}

namespace world {

// The lists that all regions refer to. Never change.
struct MapTables {
  gamedata::TileList Tiles;
  gamedata::ObjectList Objects;
  gamedata::ObjectNames Names;
  gamedata::MapInfo Info;
  gamedata::EnvironmentList Environments;
  std::vector<std::string> Problems;  // one line for each file that could not be read

  // Worlds that read from one archive share them. Any thread.
  static std::shared_ptr<const MapTables> Of(
      const std::shared_ptr<const gamedata::GameArchive>& map);
};

}  // namespace world
