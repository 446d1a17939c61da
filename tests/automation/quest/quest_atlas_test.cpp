/*
 * Checks where the quest atlas sends a player for a quest he has taken, and what it answers when
 * he cannot go. A test begins a quest from the sample tables, then changes its goals, its state or
 * the player's level and asks for a plan again. Each plan has to follow from what is passed in at
 * that moment, so one quest leads first to its fields and in the end back to whoever takes it.
 */
#include "automation/quest/quest_atlas.h"

#include <gmock/gmock.h>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/own_character.h"
#include "rules/quests/quest_goals.h"
#include "sample/server/game_tables.h"

namespace automation {
namespace {

using engine::Vec2;
using Obstacle = QuestWalkGoal::Obstacle;

class QuestAtlasTest : public testing::Test {
 protected:
  const gamedata::QuestRow& Row(std::uint32_t id) const {
    return *Data.QuestWalks->Quests().Find(id);
  }
  net::QuestEntry Taken(std::uint32_t id) const {
    return rules::BeginQuest(Own, sample::GameTables::Get(), Row(id));
  }

  // Atlas is built from Data, so Data has to stay declared before it.
  const gamedata::ReferenceData& Data = sample::GameTables::Get().Data();
  QuestAtlas Atlas{Data};
  net::OwnCharacterState Own;
  HuntPlace Quay{{6418, 1019}};
};

TEST_F(QuestAtlasTest, LeadsFromOneGoalToTheNextAndBack) {
  constexpr std::uint32_t Finds = 54;
  net::QuestEntry quest = Taken(Finds);
  const auto wool = Atlas.PlanQuestWalk(Own, quest, Quay);
  ASSERT_TRUE(wool && wool->CanWalk());
  EXPECT_EQ(wool->Ground.Kinds.size(), 2u) << "whoever has it";
  EXPECT_EQ(wool->Ground.Things.size(), 1u) << "and that is picked up";
  EXPECT_EQ(wool->Ground.Centre.At, Vec2(6421, 840)) << "the nearest field";
  quest.Goals[0].Open = false;
  // With the first goal closed the plan turns to the second. The 2 counted here come back as Had,
  // out of 5 needed.
  quest.Goals[1].Counts = {2};
  const auto mint = Atlas.PlanQuestWalk(Own, quest, Quay);
  ASSERT_TRUE(mint);
  EXPECT_FALSE(mint->IsSameTask(*wool));
  EXPECT_EQ(mint->Ground.Centre.At, Vec2(6392, 966));
  EXPECT_EQ(std::pair(mint->Had, mint->Needed), std::pair(2, 5));
  quest.State = 8;
  const auto back = Atlas.PlanQuestWalk(Own, quest, Quay);
  EXPECT_EQ(back->Is, QuestWalkGoal::Kind::TurnIn);
  EXPECT_EQ(back->ObjectId, Data.ObjectByCodeName("NPC_CH_POTION")->Id);
}

TEST_F(QuestAtlasTest, KnowsWhatIsInTheWay) {
  constexpr std::uint32_t Barrow = 63, Riders = 68;
  Own.Level = 5;
  // Only the level changes between this plan and the next one for the same quest: 5 is too low, 12
  // is enough.
  EXPECT_EQ(Atlas.PlanQuestWalk(Own, Taken(Barrow), Quay)->Why, Obstacle::Level);
  Own.Level = 12;
  const auto hall = Atlas.PlanQuestWalk(Own, Taken(Barrow), Quay);
  EXPECT_TRUE(hall->CanWalk());
  EXPECT_EQ(hall->Ground.Centre.Dungeon, 32786);
  EXPECT_EQ(Atlas.PlanQuestWalk(Own, Taken(Riders), Quay)->Why, Obstacle::NoData);
  EXPECT_EQ(Atlas.PlanToGiver(Row(Riders), Quay)->Why, Obstacle::NoData);
}

}  // namespace
}  // namespace automation
