/*
 * Checks that a PracticeServer passes on what players do, lets characters grow at the right price
 * and keeps its order with a large crowd. The tests send several requests in a row, wait for the
 * answer to the last one and then look at all that was gathered. What a listener hears is written
 * down as text or numbers in the order of arrival, so one comparison covers content, order and
 * count.
 */
#include "net/records/world.h"

#include <gmock/gmock.h>
#include <numeric>

#include "gamedata/tables/level_table.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "sample/server/game_tables.h"
#include "support/player.h"

namespace sample {
namespace {

using testing::ElementsAre;

TEST(WorldTest, PlayersSeeEachOtherWalkAndTalk) {
  PracticeServer server(Quiet());
  Player anna, ben;
  std::vector<std::string> seen;
  ben.Hear<net::EntitiesSpawned>([&](const auto& spawned) {
    for (const auto& entity : spawned.Entities) seen.push_back("spawn " + entity.Name);
  });
  ben.Hear<net::EntityMoved>([&](const net::EntityMoved& moved) {
    // A walk without a destination goes on in a direction, so there is no place to write down.
    seen.push_back(moved.Destination ? "walk " + std::to_string(int(moved.Destination->X))
                                     : "walk on");
  });
  ben.Hear<net::EntityStopped>([&](const auto&) { seen.push_back("stop"); });
  ben.Hear<net::EntityTurned>(
      [&](const auto& turned) { seen.push_back("turn " + std::to_string(turned.Angle)); });
  ben.Hear<net::ChatLineReceived>([&](const auto& line) {
    seen.push_back("hear " + line.Text);
    if (line.Item) seen.push_back("see +" + std::to_string(line.Item->PlusLevel));
  });
  ben.Hear<net::EntitiesDespawned>([&](const auto&) { seen.push_back("gone"); });
  // The server tells the walker of her own moves as well. Each one replaces the last, so the
  // second walk is what stays here.
  std::optional<net::EntityMoved> echo;
  anna.Hear<net::EntityMoved>([&](const auto& moved) { echo = moved; });
  std::vector<std::uint16_t> refusals;
  anna.Hear<net::ChatSent>(
      [&](const net::ChatSent& sent) { refusals.push_back(sent.Result.Code); });

  // ben comes first, so that he is there to see anna spawn. The wait for that spawn keeps it in
  // front of all that she does.
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(ben.Until([&] { return seen.size() == 1; }));
  anna.Session.Send(net::Walk{net::Place{0x61A8, 900, 0, 680}});
  // No place, just an angle: ben hears this one as "walk on".
  anna.Session.Send(net::Walk{{}, 0x4000});
  anna.Session.Send(net::Stop{0x4000});
  anna.Session.Send(net::Turn{123});
  // Letters outside ASCII, from two scripts, must arrive as they were sent.
  anna.Session.Send(net::SendChat{net::ChatKind::All, "", "gr\u00FC\u00DFe \u4F60\u597D", {}});
  net::InventoryItem sword;
  sword.RefId = 71;
  sword.Class = net::ItemClass::Equipment;
  sword.PlusLevel = 7;
  // The whisper carries an item, which gives ben two entries: the text, and the plus level that
  // came with it.
  anna.Session.Send(net::SendChat{net::ChatKind::Whisper, "Corvin", "psst", sword});
  anna.Session.Send(net::SendChat{net::ChatKind::Whisper, "Nobody", "psst", {}});
  // One answer for each chat line. With the last of them in, the requests before it have been
  // handled too, and Close cannot cut them off.
  ASSERT_TRUE(anna.Until([&] { return refusals.size() == 3; }));
  ASSERT_TRUE(echo);
  EXPECT_EQ(echo->UniqueId, anna.Session.OwnCharacter().UniqueId);
  EXPECT_TRUE(echo->Source);
  EXPECT_THAT(refusals, ElementsAre(0, 0, 0x2002)) << "nobody by that name";
  anna.Session.Close();
  // Nine entries: spawn, four movements, the chat, the whisper with its item, and the despawn that
  // follows from Close.
  ASSERT_TRUE(ben.Until([&] { return seen.size() == 9; }));
  EXPECT_THAT(seen,
              ElementsAre("spawn Aldis", "walk 900", "walk on", "stop", "turn 123",
                          "hear gr\u00FC\u00DFe \u4F60\u597D", "hear psst", "see +7", "gone"));
}

TEST(WorldTest, CharactersGrowAsTheyAsk) {
  PracticeServer server(Quiet());
  Player anna;
  int strength = 0, level = 0;
  std::uint32_t learned = 0;
  anna.Hear<net::OwnStats>([&](const auto& stats) { strength = stats.Strength; });
  anna.Hear<net::SkillLearned>([&](const auto& skill) { learned = skill.Skill; });
  anna.Hear<net::MasteryRaised>([&](const auto& mastery) { level = mastery.Level; });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  // OwnStats has been heard on the way into the world, so this is the strength before the raise.
  const int before = strength;
  anna.Session.Send(net::RaiseStat{net::RaisedStat::Strength});
  anna.Session.Send(net::LearnSkill{80});
  anna.Session.Send(net::RaiseMastery{258});
  // The mastery is asked for last, so its answer comes after those for strength and skill, and all
  // three can be read.
  ASSERT_TRUE(anna.Until([&] { return level != 0; }));
  EXPECT_EQ(strength, before + 1);
  EXPECT_EQ(learned, 80u);
  EXPECT_EQ(level, 31);
  EXPECT_EQ(anna.Session.OwnCharacter().StatPoints, 5);
  const gamedata::ReferenceData& tables = GameTables::Get().Data();
  // Begins with 42000 points and takes off the prices of skill 80 and of mastery level 31. Both
  // are read from the tables, so the check follows them when they change.
  EXPECT_EQ(anna.Session.OwnCharacter().SkillPoints,
            42'000u - static_cast<std::uint32_t>(tables.SkillById(80)->SkillPoints +
                                                 tables.Levels->SkillPoints(31)));
}

TEST(WorldTest, AnnouncesACrowdInOrder) {
  auto scenario = Quiet();
  scenario.Crowd = 500;
  std::vector<std::uint32_t> ids(500);
  std::iota(ids.begin(), ids.end(), 1);
  // One move for each of the crowd, with its own id as X: number 37 walks to 37. That is how these
  // moves are told from the others.
  for (auto id : ids) {
    net::EntityMoved move{{id, net::Place{0x61A8, static_cast<float>(id), 0, 0}}};
    scenario.OnEntry.push_back(net::OpcodeTable::Game().Build(move));
  }
  PracticeServer server(scenario);
  Player player;
  std::vector<std::uint32_t> spawned, moved;
  player.Hear<net::EntitiesSpawned>([&](const auto& message) {
    for (const auto& entity : message.Entities) spawned.push_back(entity.UniqueId);
  });
  player.Hear<net::EntityMoved>([&](const net::EntityMoved& move) {
    // The crowd's own walks come in between.
    if (move.UniqueId <= 500 && move.Destination->X == static_cast<float>(move.UniqueId))
      moved.push_back(move.UniqueId);
  });
  ASSERT_TRUE(player.Enter(server, "cleo", "Tamsin"));
  // Counts the marked moves alone, which go out on entry to somebody who has yet to be told of 500
  // others.
  ASSERT_TRUE(player.Until([&] { return moved.size() >= 500; }));
  // Equal to 1 to 500 in order, so none is lost, doubled or overtaken.
  EXPECT_EQ(moved, ids);
  ASSERT_EQ(spawned.size(), 500u);
  EXPECT_TRUE(std::is_sorted(spawned.begin(), spawned.end()));
  // Messages that a session cannot use are logged with "!!"; in all this there may be none.
  EXPECT_FALSE(player.Logged("!!"));
}

}  // namespace
}  // namespace sample
