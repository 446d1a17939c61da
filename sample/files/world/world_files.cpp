/*
 * Makes the files of the map: the lists of tiles, objects and surroundings, the regions of both
 * lands, the models of the scenery, and the barrow as a dungeon. The public functions keep no
 * state between them and can be called in any order. What joins their results is the table from
 * Scenery: its rows give the object list its numbers and paths, and SceneryFiles writes models and
 * walking shapes under the same ones.
 */
#include "sample/files/world/world_files.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <iterator>

#include "gamedata/formats/dungeon_file.h"
#include "sample/files/models/model_files.h"
#include "sample/files/world/placer.h"
#include "sample/files/world/regions.h"
#include "sample/files/world/scenery.h"
#include "sample/files/world/town_paint.h"

namespace sample {
namespace {

constexpr std::string_view Tiles =
    "1\tFIELD\ttile/meadow.ddj\n"
    "2\tFIELD\ttile/meadow_light.ddj\n"
    "3\tFIELD\ttile/meadow_warm.ddj\n"
    "4\tFIELD\ttile/dry_grass.ddj\n"
    "5\tROAD\ttile/path.ddj\n"
    "6\tSAND\ttile/sand.ddj\n"
    "7\tROCK\ttile/rock.ddj\n"
    "8\tSTONE\ttile/paving.ddj\n"
    "9\tSNOW\ttile/snow.ddj\n";

// The row at 20.5 repeats the one at 5, and 17 repeats 8, so a change to one of a pair belongs in
// the other if they are to stay alike.
constexpr std::string_view Environments =
    "[1] The Vale\n"
    "5\t.04\t.06\t.16\t.10\t.15\t.27\t.44\t.57\t.98\t.85\t900\t3000\t.3\n"
    "6.5\t.25\t.35\t.55\t.85\t.60\t.45\t1\t.8\t.65\t.8\t900\t3500\t.4\n"
    "8\t.25\t.48\t.80\t.70\t.75\t.80\t1\t1\t1\t1\t1500\t5500\t.4\n"
    "17\t.25\t.48\t.80\t.70\t.75\t.80\t1\t1\t1\t1\t1500\t5500\t.4\n"
    "19\t.22\t.25\t.45\t.80\t.45\t.30\t1\t.7\t.55\t.8\t900\t3500\t.4\n"
    "20.5\t.04\t.06\t.16\t.10\t.15\t.27\t.44\t.57\t.98\t.85\t900\t3000\t.3\n";

// Copies the text into the file, so a view of a temporary string, as from ObjectList, is enough.
GameFile MapText(std::string path, std::string_view text) {
  const engine::ByteView bytes = engine::AsBytes(text);
  return {std::move(path), {bytes.begin(), bytes.end()}, Place::Map};
}

std::string ObjectList() {
  std::string list;
  for (const SceneryRow& row : Scenery())
    list += fmt::format("{}\t{:d}\tres/{}.bsr\n", row.Id, row.Thin, row.Path);
  return list;
}

GameFile Info() {
  constexpr int Side = 256;
  // Two sides of four bytes each, then one byte for every region, row by row: row 2, column 3 is
  // byte 8 + 512 + 3 = 523. Regions of the two lands are set to 1, with the last row and column of
  // each included.
  engine::Bytes bytes(8 + Side * Side);
  engine::StoreLittle(bytes.data(), Side);
  engine::StoreLittle(bytes.data() + 4, Side);
  for (const Land* land : {&Vale, &Court})
    for (int row = land->FromRow; row <= land->ToRow; ++row)
      for (int column = land->FromColumn; column <= land->ToColumn; ++column)
        bytes[static_cast<std::size_t>(8 + row * Side + column)] = std::byte{1};
  return {"navmesh/mapinfo.mfo", std::move(bytes), Place::Map};
}

}  // namespace

GameFiles MapLists() {
  return {MapText("tile2d.ifo", Tiles), MapText("object.ifo", ObjectList()),
          MapText("environment.ifo", Environments), Info()};
}

GameFiles ValeRegions() {
  // The things are placed with the same grid that the region files are written from, so the grid
  // has to come first.
  const LandGrid grid(Vale);
  return RegionFiles(grid, ThingsInVale(grid));
}

GameFiles CourtRegions() {
  const LandGrid grid(Court);
  return RegionFiles(grid, ThingsInCourt(grid));
}

GameFiles SceneryFiles() {
  GameFiles files = SceneryPaint();
  for (const SceneryRow& row : Scenery()) {
    const std::string path(row.Path);
    // The model's name is what follows the first slash; with no slash, find gives npos, adding 1
    // wraps to 0, and the whole path is the name.
    SceneryModel model = row.Make(path.substr(path.find('/') + 1));
    gamedata::ModelFile file;
    // The folder decides the material file, and each model gets just one, so a model that wears
    // plant patches has to be listed under nature/.
    file.Materials = {path.starts_with("nature/") ? "prim/mtrl/plants.bmt" : "prim/mtrl/town.bmt"};
    file.Lights = std::move(model.Lights);
    file.Effects = std::move(model.Effects);
    std::ranges::move(ModelFiles(path, std::move(file), {model.Look}), std::back_inserter(files));
    // Models with neither triangles nor walls to walk by get no such file. It is named by the
    // row's number, while the model itself goes by its path.
    if (!model.Walking.Triangles.empty() || !model.Walking.Walls.empty())
      files.push_back(
          {fmt::format("navmesh/object/{}.cel", row.Id), WriteFormat(model.Walking), Place::Map});
  }
  return files;
}

gamedata::DungeonFile Barrow() {
  gamedata::DungeonFile barrow;
  barrow.Name = "Barrow";
  barrow.Areas = {{"RN_VALE_BARROW", "RN_VALE_BARROW_FLOOR_1", 1},
                  {"RN_VALE_BARROW", "RN_VALE_BARROW_FLOOR_2", 2}};
  const engine::Color ambient = engine::Color::Rgb(0x4A5560), fog = engine::Color::Rgb(0x1E2429);
  // Adds a room and what furnishes it. The room's number is its place in the list, taken before it
  // is added, while the seen lists name rooms that may come later; so the order of the calls below
  // is part of the data. The box reaches from 6 below the floor to 72 above it.
  const auto room = [&](engine::Vec3 middle, engine::Vec2 size, std::uint16_t area,
                        std::vector<std::uint16_t> seen, std::uint32_t object, float heading = 0) {
    const auto number = static_cast<std::uint16_t>(barrow.Rooms.size());
    const engine::Vec3 half(size.x / 2, 0, size.y / 2);
    barrow.Rooms.push_back(
        {{middle - half - engine::Vec3(0, 6, 0), middle + half + engine::Vec3(0, 72, 0)},
         area,
         ambient,
         fog,
         80,
         900,
         std::move(seen)});
    barrow.Models.push_back({{object, middle, heading, 1}, number});
    if (!IsHall(size.x, size.y)) return number;
    const engine::Vec2 far = PillarsOf(size.x, size.y);
    // Two rows along the sides: a hall wider than 300 gets all four places in each, eight pillars
    // in all, a narrower one the four at the ends.
    for (const float side : {-far.x, far.x})
      for (const float part : {-1.0f, -0.36f, 0.36f, 1.0f})  // the way to a door stays free
        if (std::abs(part) == 1 || size.x > 300)
          barrow.Models.push_back(
              {{thing::Pillar, middle + engine::Vec3(side, 0, far.y * part), 0, 1}, number});
    // Two niches to a wall, at 0.28 of its length either side of the middle, so 112 for a wall of
    // 400. The vector points into the room, hence it is subtracted to reach the wall. East takes
    // one quarter forwards in place of three backwards, which is the same turn.
    for (int wall = 0; wall < 4; ++wall) {  // south, west, north, east
      const bool across = wall % 2 == 0;
      const engine::Vec3 in(wall == 1   ? 1
                            : wall == 3 ? -1
                                        : 0,
                            0,
                            wall == 0   ? 1
                            : wall == 2 ? -1
                                        : 0);
      const float away = (across ? size.y : size.x) / 2 - WallOfHall,
                  along = (across ? size.x : size.y) * 0.28f;
      for (const float to : {-along, along})
        barrow.Models.push_back(
            {{thing::Niche,
              middle - in * away + (across ? engine::Vec3(to, 0, 0) : engine::Vec3(0, 0, to)),
              static_cast<float>(wall == 3 ? 1 : -wall) * Quarter, 1},
             number});
    }
    return number;
  };
  // The entrance, a passage to the great hall, a tomb beside it, and stairs to the deep hall.
  room({0, 0, 0}, {240, 240}, 0, {1, 2}, 50);
  // Rooms meet edge to edge: the entrance ends at z 120, where this passage begins, and the
  // passage at 320, where the great hall does. From the hall's end at 680 to the deep hall at 840
  // the stairs fill the gap.
  room({0, 0, 220}, {80, 200}, 0, {0, 2}, 51);
  room({0, 0, 500}, {400, 360}, 0, {1, 3, 4}, 52);
  room({310, 0, 500}, {220, 220}, 0, {2}, 53);
  room({0, -80, 1020}, {360, 360}, 1, {2}, 54);
  barrow.Models.push_back({{55, {0, 0, 680}, 0, 1}, 2});
  for (const auto& [at, number] :
       std::initializer_list<std::pair<engine::Vec3, std::uint16_t>>{{{40, 0, 0}, 0},
                                                                     {{25, 0, 240}, 1},
                                                                     {{-110, 0, 560}, 2},
                                                                     {{340, 0, 550}, 3},
                                                                     {{0, -80, 1060}, 4}})
    barrow.Models.push_back({{56, at, 0, 1}, number});
  // What was left to the dead, and what fell from the walls since.
  const struct {
    // Places are counted from the dungeon's origin, not from the room, so things in room 4 stand
    // at its floor of -80. The room number has to agree with the place, as nothing here works it
    // out.
    std::uint32_t Object;
    engine::Vec3 At;
    float Heading;
    std::uint16_t Room;
  } left[] = {
      {thing::Chests, {-90, 0, 90}, 0.6f, 0},     {thing::Stones, {95, 0, -80}, 1, 0},
      {thing::Stones, {-28, 0, 160}, 2, 1},       {thing::Bales, {150, 0, 380}, 0.3f, 2},
      {thing::Stones, {-170, 0, 420}, 4, 2},      {thing::Barrel, {-160, 0, 640}, 0, 2},
      {thing::Barrel, {-150, 0, 648}, 0, 2},      {thing::Table, {350, 12, 480}, Quarter, 3},
      {thing::Chests, {380, 0, 430}, -0.8f, 3},   {thing::Table, {-60, -68, 1120}, 0, 4},
      {thing::Table, {60, -68, 1120}, 0, 4},      {thing::Chests, {0, -80, 1170}, 0, 4},
      {thing::Stones, {-140, -80, 900}, 0.5f, 4}, {thing::Stones, {150, -80, 1150}, 3, 4}};
  for (const auto& [object, at, heading, number] : left)
    barrow.Models.push_back({{object, at, heading, 1}, number});
  return barrow;
}

GameFiles BarrowFiles() {
  return {{"dungeon/8012.dgn", WriteFormat(Barrow()), Place::Map}};
}

}  // namespace sample
