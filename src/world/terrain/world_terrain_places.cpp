/*
 * Translates between points of the world and the names and numbers by which the game knows a
 * place: regions, areas, name keys and map tiles. Nearly every answer has two forms, one for the
 * open world and one for a loaded dungeon. An area number from CurrentArea is meant for the two
 * key lookups and holds only while the same world is loaded.
 */
#include <cmath>
#include <fmt/format.h>

#include "engine/platform/texts.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "world/terrain/world_terrain.h"

namespace world {

net::Place WorldTerrain::ToRegion(engine::Vec3 point) const {
  const RegionPlace region = RegionOf(point);
  const engine::Vec3 local = point - Frame().OriginOf(region);
  // In a dungeon its id takes the place of the region's, while the position stays relative to the
  // region's origin.
  return {IsDungeon() ? DungeonId() : region.Id(), local.x, local.y, local.z};
}

// Gives the region's id outdoors but an index into the dungeon's areas inside; nothing if the
// centre is in no room.
std::optional<int> WorldTerrain::CurrentArea() const {
  if (!dungeon_) return centreRegion_.value_or(BaseRegion()).Id();
  const auto room = dungeon_->RoomAt(centre_);
  if (!room) return {};
  return dungeon_->File().Rooms[static_cast<std::size_t>(*room)].AreaNumber;
}

std::string_view WorldTerrain::AreaNameKey(int area) const {
  if (dungeon_) {
    const auto& areas = dungeon_->File().Areas;
    const auto number = static_cast<std::size_t>(area);
    // A negative number turns huge in the cast, but the test of the sign already gives an empty
    // key.
    return area >= 0 && number < areas.size() ? areas[number].NameKey : std::string_view();
  }
  const auto* row = files_->Reference->Regions->Find(static_cast<std::uint16_t>(area));
  return row ? row->ZoneKey : gamedata::RegionRow().ZoneKey;
}

std::string_view WorldTerrain::AreaFloorKey(int area) const {
  if (!dungeon_) return {};
  const auto& areas = dungeon_->File().Areas;
  const auto number = static_cast<std::size_t>(area);
  return area >= 0 && number < areas.size() ? areas[number].FloorKey : std::string_view();
}

WorldTerrain::MapTile WorldTerrain::MapTileAt(engine::Vec3 point) const {
  constexpr int Middle = 128;  // of the dungeons' own maps
  // floor and not a plain cast, which would round towards zero: a quarter of a region west of the
  // origin gives tile -1 and 0.75 within it, not tile 0 and -0.25.
  const float x = std::floor(point.x / RegionPlace::Size),
              z = std::floor(point.z / RegionPlace::Size);
  const engine::Vec2 within{point.x / RegionPlace::Size - x, point.z / RegionPlace::Size - z};
  const RegionPlace base = IsDungeon() ? RegionPlace{Middle, Middle} : BaseRegion();
  return {base.Column + static_cast<int>(x), base.Row + static_cast<int>(z), within};
}

std::string WorldTerrain::MapTileName(engine::Vec3 point, int column, int row) const {
  if (!dungeon_) return fmt::format("minimap/{}x{}.ddj", column, row);
  const auto room = dungeon_->RoomAt(point);
  if (!room) return {};
  const gamedata::DungeonFile& file = dungeon_->File();
  // The floor comes from the area of the room, so rooms one above another get different pictures
  // for the same column and row.
  const int floor = file.Areas[file.Rooms[static_cast<std::size_t>(*room)].AreaNumber].Floor;
  return fmt::format("minimap_d/{}_{}_{}x{}.ddj", engine::ToLower(file.Name), floor, column, row);
}

}  // namespace world
