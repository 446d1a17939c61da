/*
 * Reads the lists that belong to a map archive and keeps the latest set for whoever asks with the
 * same archive. A list that fails stays empty and leaves a line in Problems, so the others are
 * still read.
 */
#include "world/terrain/map_tables.h"

#include <exception>
#include <mutex>

#include "gamedata/archives/game_archive.h"

namespace world {
namespace {

enum class Need { Must, May };

template <class List>
void Read(MapTables& tables, const gamedata::GameArchive& map, const char* path, const char* name,
          Need need, List& list, List (*read)(engine::ByteView)) {
  // The list is assigned after its reader has returned, so a damaged file leaves it as it was.
  try {
    if (const auto bytes = map.TryReadFile(path))
      list = read(*bytes);
    else if (need == Need::Must)
      tables.Problems.push_back(std::string(name) + ": it is missing");
  } catch (const std::exception& error) {
    tables.Problems.push_back(std::string(name) + ": " + error.what());
  }
}

}  // namespace

std::shared_ptr<const MapTables> MapTables::Of(
    const std::shared_ptr<const gamedata::GameArchive>& map) {
  static std::mutex mutex;
  // Held while reading too: a second thread that asks for the same map waits and shares the
  // result.
  const std::lock_guard lock(mutex);
  static std::weak_ptr<const gamedata::GameArchive> lastMap;
  static std::shared_ptr<const MapTables> last;
  // The weak pointer doesn't keep the archive alive, and once that has ended it equals no living
  // one, even at the same address.
  if (last && lastMap.lock() == map) return last;
  auto tables = std::make_shared<MapTables>();
  Read(*tables, *map, "tile2d.ifo", "tile2d.ifo", Need::Must, tables->Tiles,
       gamedata::ReadTileList);
  Read(*tables, *map, "object.ifo", "object.ifo", Need::Must, tables->Objects,
       gamedata::ReadObjectList);
  Read(*tables, *map, "navmesh/objectstring.ifo", "objectstring.ifo", Need::May, tables->Names,
       gamedata::ReadObjectNames);
  Read(*tables, *map, "navmesh/mapinfo.mfo", "mapinfo.mfo", Need::May, tables->Info,
       gamedata::ReadMapInfo);
  Read(*tables, *map, "environment.ifo", "environment.ifo", Need::Must, tables->Environments,
       gamedata::ReadEnvironments);
  lastMap = map;
  last = tables;
  return last;
}

}  // namespace world
