/*
 * Checks when a fortress structure is shown from the reference tables alone, in place of a server
 * entity. Fortress builds the tables, a small map supplies one flat region, and the test then
 * sends marks to a WorldTerrain and reads the children of its object root after a frame. A
 * structure appears when its region is loaded, its state isn't 0 and no present entity stands for
 * it. Each mark builds on those before it, so the order of the steps matters.
 */
#include <gtest/gtest.h>

#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/structure_table.h"
#include "gamedata/tables/text_table_reader.h"
#include "small_map.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace world {
namespace {

gamedata::TextTableReader Table(std::string_view text) {
  const engine::ByteView bytes = engine::AsBytes(text);
  return gamedata::TextTableReader(engine::Bytes(bytes.begin(), bytes.end()));
}

// A gate, a tower whose place nobody knows, and a wall in a region that isn't loaded.
std::shared_ptr<const gamedata::ReferenceData> Fortress() {
  // Of four spots two remain: the tower has no row in the places, and the last row begins with 0.
  auto spots = Table(
      "1\t1\tSPOT_GATE\tGATE\tGATE_01\t\t1\tVALE\t1\n1\t2\tSPOT_TOWER\tTOWER\tGATE_01\n"
      "1\t3\tSPOT_WALL\tWALL\tGATE_01\n0\t4\tSPOT_GATE\tGATE\tGATE_01\n");
  // The region number is row * 256 + column: 2571 is column 11, row 10, the region that gets
  // loaded, and 2600 is column 40, row 10.
  auto places = Table("1\tSPOT_GATE\t2571\t100\t0\t200\t1.5\n1\tSPOT_WALL\t2600\t0\t0\t0\t0\n");
  auto data = std::make_shared<gamedata::ReferenceData>();
  data->Structures = std::make_shared<gamedata::StructureTable>(spots, places);
  std::vector<gamedata::ObjectPart> objects(1);
  objects[0].Rows.push_back(
      {.Id = 9, .Service = true, .CodeName = "GATE_01", .Model = "fort/gate.bsr"});
  data->Objects = std::make_shared<gamedata::ObjectTable>(std::move(objects));
  return data;
}

TEST(FarStructures, StandWhereNoEntityDoes) {
  tests::SmallMap map;
  map.PutRegion({11, 10}, tests::RegionOf({11, 10}, [](int, int) { return 35.0f; }));
  // The map's snapshot is const, so a copy takes the reference data.
  auto files = std::make_shared<gamedata::GameSnapshot>(*map.Files());
  files->Reference = Fortress();
  EXPECT_EQ(files->Reference->Structures->All().size(), 2u);

  engine::Engine engine({.Screen = engine::ScreenKind::None});
  const WorldSettings settings;
  WorldTerrain world(engine.Objects(), files, settings, 11, 10);
  world.LoadRegionsAround(0);
  bool entityThere = true;
  world.StructurePresent = [&](std::uint32_t uniqueId) { return uniqueId == 77 && entityThere; };
  // A frame is stepped before reading, so that the answer reflects the latest mark.
  const auto shown = [&] {
    engine.StepFrame();
    return world.ObjectRoot()->Children();
  };
  EXPECT_TRUE(shown().empty()) << "Nothing is known of it";

  world.SetStructureMark(3, {}, 1);
  world.SetStructureMark(1, {}, 2);
  ASSERT_EQ(shown().size(), 1u);
  EXPECT_EQ(shown()[0]->Name(), "gate");
  // The table gives height 0; the gate stands on the land, which is 35 high here.
  EXPECT_EQ(shown()[0]->Position(), engine::Vec3(100, 35, 200));

  // An empty argument leaves that part of the mark as it was: the state 2 set before still counts
  // once the entity is taken back with 0.
  world.SetStructureMark(1, 77, {});
  EXPECT_TRUE(shown().empty()) << "The entity shows it";
  world.SetStructureMark(1, 0, {});
  EXPECT_EQ(shown().size(), 1u);
  world.SetStructureMark(1, {}, 0);
  EXPECT_TRUE(shown().empty()) << "It lies in ruins";

  world.SetStructureMark(1, 77, 1);
  EXPECT_TRUE(shown().empty());
  entityThere = false;
  // A change in StructurePresent isn't noticed by itself; a mark for any structure, even the tower
  // that isn't in the table, makes the gate be looked at again.
  world.SetStructureMark(2, {}, 1);  // looks again
  EXPECT_EQ(shown().size(), 1u);
  world.DropRegion(11, 10);
  world.SetStructureMark(2, {}, 1);
  EXPECT_TRUE(shown().empty());
}

}  // namespace
}  // namespace world
