/*
 * Checks what people in the world grant to a character, by sending requests to a PracticeServer
 * and gathering the answers in lists. Requests go out in a row without waiting, and the tests then
 * wait for the answer to the last one, so the place of an answer in its list tells which request
 * it belongs to. Ids of people are learned from their spawns, since requests name them by UniqueId
 * and the tables by RefId.
 */
#include <gmock/gmock.h>

#include "net/records/entities.h"
#include "net/records/item_use.h"
#include "net/records/merchants.h"
#include "net/records/selection.h"
#include "net/records/storages.h"
#include "support/player.h"

namespace sample {
namespace {

using net::TalkOption;

TEST(TalksTest, SomebodyDoesWhatHeOffersWhileOneTalksToHim) {
  auto scenario = Quiet();
  scenario.People = true;
  PracticeServer server(scenario);
  Player anna;
  const std::uint32_t storekeeper = GameTables::Get().Items().FindByCode("NPC_CH_WAREHOUSE_M")->Id,
                      smith = GameTables::Get().Items().FindByCode("NPC_CH_SMITH")->Id;
  std::map<std::uint32_t, std::uint32_t> people;  // by their kind
  anna.Hear<net::EntitiesSpawned>([&](const net::EntitiesSpawned& spawned) {
    for (const auto& one : spawned.Entities) people[one.RefId] = one.UniqueId;
  });
  std::vector<std::vector<TalkOption>> offers;
  anna.Hear<net::NpcSelectAnswered>(
      [&](const net::NpcSelectAnswered& answer) { offers.push_back(answer.TalkOptions); });
  std::vector<bool> granted, opened;
  anna.Hear<net::TalkOptionAnswered>(
      [&](const auto& answer) { granted.push_back(answer.Result.Done()); });
  anna.Hear<net::StorageOpened>([&](const auto& store) { opened.push_back(store.Result.Done()); });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  // Reading a missing kind from the map puts 0 there, so 0 means that this one has not been seen
  // yet.
  ASSERT_TRUE(anna.Until([&] { return people[storekeeper] != 0 && people[smith] != 0; }));

  // Asks for the storage in both ways, by the talk option and by opening it, so each call adds one
  // answer to `granted` and one to `opened`.
  const auto tryAll = [&](std::uint32_t npc) {
    anna.Session.Send(net::ChooseTalkOption{npc, TalkOption::Storage});
    anna.Session.Send(net::OpenStorage{{npc}});
  };
  tryAll(people[storekeeper]);  // a stranger still
  for (const std::uint32_t kind : {storekeeper, smith}) {
    anna.Session.Send(net::SelectEntity{people[kind]});
    tryAll(people[kind]);
  }
  // The talk is begun anew and ended before the last try, which must fail although the storekeeper
  // does offer storage.
  anna.Session.Send(net::SelectEntity{people[storekeeper]});
  anna.Session.Send(net::EndTalk{people[storekeeper]});
  tryAll(people[storekeeper]);
  // Four calls of tryAll, four answers. OpenStorage is the second request of each call, so the
  // answers to the talk options are there by then as well.
  ASSERT_TRUE(anna.Until([&] { return opened.size() == 4; }));
  EXPECT_THAT(offers[0], testing::Contains(TalkOption::Storage));
  EXPECT_THAT(offers[1], testing::Not(testing::Contains(TalkOption::Storage)));
  // In order: not selected, storekeeper selected, smith selected, talk with the storekeeper ended.
  EXPECT_THAT(granted, testing::ElementsAre(false, true, false, false));
  EXPECT_EQ(opened, granted);
}

TEST(TalksTest, TheWeaverGivesEachCharacterOnce) {
  auto scenario = Quiet();
  scenario.People = true;
  PracticeServer server(scenario);
  const std::uint32_t weaver = GameTables::Get().Items().FindByCode("NPC_CH_POTION")->Id;
  // What she still has for him after he has taken all, and the coins that he got.
  const auto takeAll = [&](const std::string& character) {
    // A new player for each call means a new login on the same server, so what she remembers
    // between calls is kept by the server.
    Player anna;
    std::uint32_t npc = 0;
    std::vector<net::CustomMenuEntry> offered;
    anna.Hear<net::EntitiesSpawned>([&](const net::EntitiesSpawned& spawned) {
      for (const auto& one : spawned.Entities)
        if (one.RefId == weaver) npc = one.UniqueId;
    });
    anna.Hear<net::NpcLines>([&](const net::NpcLines& lines) { offered = lines.Lines; });
    std::uint32_t draughts = 0;
    anna.Hear<net::ItemGained>([&](const net::ItemGained& item) { draughts += item.Count; });
    EXPECT_TRUE(anna.Enter(server, "anna", character));
    EXPECT_TRUE(anna.Until([&] { return npc != 0; }));
    // Read before anything is picked, so that the difference at the end is what she gave.
    const std::uint64_t gold = anna.Session.OwnCharacter().Gold;
    anna.Session.Send(net::SelectEntity{npc});
    // Both lines are picked twice, the second time in reverse order, and the repeats must bring
    // nothing.
    for (const std::uint8_t line : {1, 2, 2, 1}) anna.Session.Send(net::PickNpcLine{npc, line});
    // Taken before the answers to the picks are waited for, so it counts what she offered at
    // first.
    const int told = static_cast<int>(offered.size());
    anna.Say("!give 61401 1");
    // The given item comes last and marks the end of the answers. She gives 5 or nothing, so the
    // count ends at 6 or at 1, and both leave 1 when divided by 5; at 5 the wait goes on.
    EXPECT_TRUE(anna.Until([&] { return draughts % 5 == 1; }));
    return std::tuple(told, static_cast<int>(offered.size()), draughts,
                      anna.Session.OwnCharacter().Gold - gold);
  };
  EXPECT_EQ(takeAll("Aldis"), std::tuple(2, 0, 6u, 1'000u));
  EXPECT_EQ(takeAll("Aldis"), std::tuple(0, 0, 1u, 0u)) << "also after a new login";
  // Mirelle is on the same account and still gets everything: the gift is counted by character.
  EXPECT_EQ(takeAll("Mirelle"), std::tuple(2, 0, 6u, 1'000u));
}

}  // namespace
}  // namespace sample
