#include <gmock/gmock.h>

#include "net/records/entities.h"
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
  ASSERT_TRUE(anna.Until([&] { return people[storekeeper] != 0 && people[smith] != 0; }));

  const auto tryAll = [&](std::uint32_t npc) {
    anna.Session.Send(net::ChooseTalkOption{npc, TalkOption::Storage});
    anna.Session.Send(net::OpenStorage{{npc}});
  };
  tryAll(people[storekeeper]);  // a stranger still
  for (const std::uint32_t kind : {storekeeper, smith}) {
    anna.Session.Send(net::SelectEntity{people[kind]});
    tryAll(people[kind]);
  }
  anna.Session.Send(net::SelectEntity{people[storekeeper]});
  anna.Session.Send(net::EndTalk{people[storekeeper]});
  tryAll(people[storekeeper]);
  ASSERT_TRUE(anna.Until([&] { return opened.size() == 4; }));
  EXPECT_THAT(offers[0], testing::Contains(TalkOption::Storage));
  EXPECT_THAT(offers[1], testing::Not(testing::Contains(TalkOption::Storage)));
  EXPECT_THAT(granted, testing::ElementsAre(false, true, false, false));
  EXPECT_EQ(opened, granted);
}

}  // namespace
}  // namespace sample
