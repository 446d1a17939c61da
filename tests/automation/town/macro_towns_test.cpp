/*
 * Checks how places on the map are matched to towns: which town one stands in, which is nearest,
 * and where somebody below the ground counts as being. The last test asks the quest walk table
 * itself for the monsters of a quest and the gates of dungeons. All of it reads the shared sample
 * tables and changes nothing, so the order of the tests does not matter.
 */
#include "automation/town/macro_towns.h"

#include <glm/geometric.hpp>
#include <gmock/gmock.h>

#include "gamedata/tables/quest_walk_table.h"
#include "sample/server/game_tables.h"

namespace automation {
namespace {

using engine::Vec2;

TEST(MacroTownsTest, KnowWhoStandsInTheTownThatOneIsIn) {
  const gamedata::ReferenceData& data = sample::GameTables::Get().Data();
  const Vec2 quay(6418, 1019), meadow(6421, 840);
  const auto town = GetCurrentTown(data, quay);
  ASSERT_TRUE(town);
  EXPECT_EQ(town->NameKey, "RN_CH_JANGAN");
  const auto* smith = data.ObjectByCodeName("NPC_CH_SMITH");
  const auto found = std::ranges::find(town->Npcs, smith->Id, &MacroTown::Npc::RefId);
  ASSERT_NE(found, town->Npcs.end());
  EXPECT_EQ(found->At, Vec2(6438, 1020.4f));
  EXPECT_FALSE(GetCurrentTown(data, meadow));
  // This lies 89 below the quay and 90 above the meadow in Y, and is already outside.
  EXPECT_FALSE(IsInTown(data, {6418, 930})) << "a field before the town";
  EXPECT_TRUE(IsInTown(data, {6204, 715}));
  EXPECT_EQ(NearestTown(data, meadow)->At, town->At);
  EXPECT_EQ(ListMacroTowns(data).size(), 2u);
  EXPECT_EQ(NearestTown(data, {6210, 720})->NameKey, "RN_VALE_SANDS");
}

TEST(MacroTownsTest, WhoeverIsBelowTheGroundComesOutAtItsDoor) {
  constexpr std::uint16_t Barrow = 32786;
  const gamedata::ReferenceData& data = sample::GameTables::Get().Data();
  const HuntPlace land{{6421, 840}};
  EXPECT_EQ(OnLand(data, land).At, land.At);
  // The point (3, 4) counts inside the dungeon and means nothing on land, so OnLand answers with
  // the door, whose Dungeon is 0.
  const HuntPlace door = OnLand(data, {{3, 4}, Barrow});
  EXPECT_EQ(door.Dungeon, 0);
  EXPECT_LT(glm::distance(door.At, *MiddleOfNearestTown(data, door.At)), 1000);
}

TEST(MacroTownsTest, QuestsNameTheirMonstersAndDungeonsTheirGates) {
  const auto& walks = *sample::GameTables::Get().Data().QuestWalks;
  EXPECT_THAT(walks.HuntsOf("QNO_CH_POTION_1"), testing::ElementsAre("MOB_CH_REEDHOPPER"));
  EXPECT_THAT(walks.HuntsOf("QNO_CH_SMITH_1"), testing::IsEmpty());
  ASSERT_EQ(walks.ReadDungeonGates().size(), 1u);
  EXPECT_EQ(walks.ReadDungeonGates()[0].Region, 32786);
  EXPECT_FALSE(walks.ReadDungeonGates()[0].Excluded);
}

}  // namespace
}  // namespace automation
