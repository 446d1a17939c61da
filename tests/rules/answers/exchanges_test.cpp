/*
 * Tests what two characters may do when they exchange things: who may ask and when, when the
 * button works, who counts as known and what may be traded. The rules get states made by hand, and
 * read items and shops from the sample server's tables, which the tests share and leave unchanged.
 * The last test leads over to trade: things and gold laid out in an open exchange must not be
 * spent, sold, used or repaired elsewhere.
 */
#include "rules/exchanges.h"

#include <gmock/gmock.h>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/shop_table.h"
#include "net/records/bag_rules.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/spawn_record.h"
#include "rules/things.h"
#include "rules/trade.h"
#include "sample/server/game_tables.h"

namespace rules {
namespace {

using std::chrono::milliseconds, std::chrono::seconds;

const Tables& All = sample::GameTables::Get();

// For codes that the sample tables hold; there has to be a row to refer to.
const gamedata::ObjectRow& Row(std::string_view code) {
  return *All.Data().ObjectByCodeName(code);
}

TEST(ExchangeRulesTest, WhoeverHasJustAskedWaits) {
  constexpr std::uint32_t Own = 7, Other = 8;
  net::ExchangeState none;
  const auto wait = [&](milliseconds now, std::optional<ExchangeTime> last, seconds pause) {
    return VerdictOnRequest(none, Other, Own, now, last, pause).WaitSeconds;
  };
  // Whoever asked at 10 with a pause of 10 may ask again at 20. At 12.5 there are 7.5 seconds
  // left, which round up to 8, so that waiting as told is enough.
  EXPECT_EQ(wait(milliseconds(12'500), seconds(10), seconds(10)), 8);
  EXPECT_EQ(wait(milliseconds(500), {}, seconds(10)), 0) << "the first one";
  EXPECT_EQ(wait(seconds(20), seconds(10), seconds(10)), 0);
  EXPECT_EQ(wait(seconds(10), seconds(10), seconds(0)), 0);
  EXPECT_EQ(ExchangePause({}).count(), 0);
  // Neither nobody (0) nor oneself can be asked.
  for (const std::uint32_t nobody : {0u, Own})
    EXPECT_FALSE(VerdictOnRequest(none, nobody, Own, {}, {}, {}).Allowed);
  none.Active = true;
  EXPECT_FALSE(VerdictOnRequest(none, Other, Own, {}, {}, {}).Allowed);
  // Without a positive limit a thousand million is the most; 5'000 is taken as it stands.
  EXPECT_EQ(MostExchangeGold({}), 1'000'000'000u);
  EXPECT_EQ(MostExchangeGold(5'000), 5'000u);
  EXPECT_EQ(MostExchangeGold(-1), 1'000'000'000u);
}

TEST(ExchangeRulesTest, TheButtonRestsWheneverItMeansSomethingElse) {
  net::ExchangeState exchange{.Active = true, .PartnerChangedAt = seconds(5)};
  EXPECT_FALSE(MayTakeStep(exchange, milliseconds(5'900)));
  // The rest lasts one second from the partner's change at 5, and its end, 6, already counts as
  // over.
  EXPECT_TRUE(MayTakeStep(exchange, seconds(6)));
  exchange.LockedUntil = seconds(8);
  EXPECT_FALSE(MayTakeStep(exchange, seconds(7))) << "his change isn't answered yet";
  exchange.OwnConfirmed = true;
  EXPECT_EQ(NextStep(exchange), ExchangeStep::Wait);
  exchange.PartnerConfirmed = true;
  EXPECT_EQ(NextStep(exchange), ExchangeStep::Approve);
  exchange.Approved = true;
  EXPECT_EQ(NextStep(exchange), ExchangeStep::Wait);
}

TEST(ExchangeRulesTest, GuildAndFriendsAreKnown) {
  net::OwnCharacterState own;
  net::SpawnRecord stranger;
  EXPECT_FALSE(IsKnown(own, stranger));
  // Neither has a guild's name yet, and that must not count as sharing one.
  own.Guild->InGuild = true;
  EXPECT_FALSE(IsKnown(own, stranger));
  own.Guild->Name = stranger.GuildName = "Weavers";
  EXPECT_TRUE(IsKnown(own, stranger));
  stranger.GuildName = "Millers";
  EXPECT_FALSE(IsKnown(own, stranger));
  own.Guild->UnionGuilds = {{.GuildId = 3, .Name = "Millers"}};
  EXPECT_TRUE(IsKnown(own, stranger));
  stranger.Name = "Isolde";
  stranger.GuildName.clear();
  EXPECT_FALSE(IsKnown(own, stranger));
  own.Friends->Friends = {{.Name = "Isolde"}};
  EXPECT_TRUE(IsKnown(own, stranger)) << "a friend";
}

TEST(ExchangeRulesTest, OnlySomeThingsMayBeTraded) {
  const gamedata::ObjectRow& sword = Row("ITEM_CH_SWORD_01_A");
  net::InventoryItem item = NewItem(sword, 13);
  EXPECT_TRUE(MayBeTraded(sword, item, TradedBy::Exchange));
  // A copy, since the row itself belongs to tables that the other tests read.
  gamedata::ObjectRow row = sword;
  row.Allowed = 16;
  EXPECT_FALSE(MayBeTraded(row, item, TradedBy::Exchange));
  EXPECT_TRUE(MayBeTraded(row, item, TradedBy::Stall));
  row = sword;
  row.Bound = 1;
  EXPECT_FALSE(MayBeTraded(row, item, TradedBy::Exchange));
  item.RentKind = 1;
  EXPECT_FALSE(MayBeTraded(sword, item, TradedBy::Exchange));
  const gamedata::ObjectRow& scroll = Row("ITEM_COS_P_RAM_SCROLL");
  item = NewItem(scroll, 13);
  EXPECT_TRUE(MayBeTraded(scroll, item, TradedBy::Exchange));
  item.PetState = 1;
  item.LinkedPetId = 5;
  EXPECT_FALSE(MayBeTraded(scroll, item, TradedBy::Exchange)) << "the pet is out";
}

// Whoever looks for things of a kind finds others, or none.
TEST(ExchangeRulesTest, WhatIsLaidOutIsntSpent) {
  net::OwnCharacterState own;
  own.BagSize = 40;
  own.Gold = 10'000;
  own.Inventory = {
      NewItem(Row("ITEM_ETC_FERRY_TOKEN"), 13, 5), NewItem(Row("ITEM_ETC_FERRY_TOKEN"), 14, 3),
      NewItem(Row("ITEM_MALL_GLOBAL_CHATTING"), 15, 2), NewItem(Row("ITEM_CH_SWORD_01_A"), 16)};
  // Without some wear the sword would cost nothing to repair, and the check of RepairCostOfAll
  // would show nothing.
  own.Inventory.back().Durability = 1;
  const auto& ring = *All.Data().Shops->Find("NPC_CH_ACCESSORY", 1, 1);
  const auto& sword = *All.Data().Shops->Find("NPC_CH_SMITH", 0, 0);
  const net::ItemMove forTokens{.Kind = net::MoveKind::BuyWithTokens, .Count = 1};
  const net::ItemMove forGold{.Kind = net::MoveKind::Buy, .Count = 1};
  EXPECT_TRUE(PlanPurchase(own, All, ring, forTokens, 0).Done());
  EXPECT_TRUE(PlanPurchase(own, All, sword, forGold, 0).Done());
  EXPECT_TRUE(PlanRing(own, All, 15).Result.Done());
  EXPECT_GT(RepairCostOfAll(own, All), 0);

  own.Exchange->Active = true;
  // Leaves 500 of the 10'000 to spend, too little for the sword.
  own.Exchange->OwnGold = 9'500;
  // Of the 8 tokens the 5 in slot 13 are now laid out, and the 3 left in slot 14 don't pay for the
  // ring.
  for (const std::size_t slot : {13, 15, 16}) own.LaidOut.set(slot);
  EXPECT_EQ(PlanPurchase(own, All, ring, forTokens, 0).Moves[0].Result.Code, NotEnoughTokens);
  EXPECT_EQ(PlanPurchase(own, All, sword, forGold, 0).Moves[0].Result.Code, NotEnoughGold);
  EXPECT_FALSE(PlanRing(own, All, 15).Result.Done());
  EXPECT_EQ(RepairCostOfAll(own, All), 0);
  EXPECT_FALSE(PlanRepair(own, All, 16).Message.Result.Done());
  EXPECT_FALSE(PlanSale(own, All, {.Kind = net::MoveKind::Sell, .Source = 16}).Done());
}

}  // namespace
}  // namespace rules
