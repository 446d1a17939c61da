/*
 * Checks buying, selling, buying back and repairing, and the loading of trade goods into a
 * transport's bag. A plan is a proposal: it names the moves and the change in gold, negative when
 * the character pays, and a test applies the moves where it needs their effect. Prices come from
 * the sample tables, and the character's gold is often set one coin short of them, because the
 * limits are where these rules go wrong most easily.
 */
#include <gmock/gmock.h>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/shop_table.h"
#include "net/records/bag_rules.h"
#include "rules/pets.h"
#include "rules/things.h"
#include "rules/trade_goods.h"
#include "sample/server/game_tables.h"

namespace rules {
namespace {

const Tables& All = sample::GameTables::Get();

// Throws on a code that the tables lack, so that the test fails with its name.
const gamedata::ObjectRow& Row(std::string_view code) {
  const auto* row = All.Data().ObjectByCodeName(code);
  if (!row) throw std::logic_error("no " + std::string(code));
  return *row;
}

const gamedata::ShopGood& Good(std::string_view merchant, std::uint8_t tab, std::uint8_t slot) {
  const auto* good = All.Data().Shops->Find(merchant, tab, slot);
  if (!good) throw std::logic_error("nothing lies there");
  return *good;
}

net::OwnCharacterState Customer() {
  net::OwnCharacterState own;
  own.BagSize = 20;
  own.Gold = 10'000;
  return own;
}

TEST(TradeTest, TaxesChangePricesWithoutOverflow) {
  // The tax is a percentage and fractions are dropped: 1 with 10 is 1.1 and stays 1. The last
  // price goes far beyond 32 bits.
  const struct {
    std::int64_t Price;
    int Tax;
    std::int64_t With;
  } cases[] = {{1'200, 10, 1'320}, {1'200, 0, 1'200}, {1, 10, 1},
               {150, -20, 120},    {99, -100, 0},     {1'000'000'000'000, 50, 1'500'000'000'000}};
  for (const auto& test : cases)
    EXPECT_EQ(WithTax(test.Price, test.Tax), test.With) << test.Price << " " << test.Tax;
  EXPECT_EQ(TaxFor(10, true), 0);
  EXPECT_EQ(TaxFor(-5, true), -5) << "nobody pays more for holding the fortress";
}

TEST(TradeTest, NothingIsPaidForWithoutRoomOrMoney) {
  const auto& sword = Good("NPC_CH_SMITH", 0, 0);
  net::ItemMove wish{.Kind = net::MoveKind::Buy, .Count = 1};
  net::OwnCharacterState own = Customer();
  EXPECT_EQ(PlanPurchase(own, All, sword, wish, 10).Gold, -1'320);
  // 1'200 and 10 percent are 1'320, so this is one short.
  own.Gold = 1'319;
  EXPECT_EQ(PlanPurchase(own, All, sword, wish, 10).Moves[0].Result.Code, NotEnoughGold);
  own.Gold = 10'000;
  // Leaves just the last slot of the bag free.
  for (int slot = net::FirstBagSlot; slot < own.BagSize - 1; ++slot)
    own.Inventory.push_back(NewItem(Row("ITEM_CH_SHIELD_01_A"), static_cast<std::uint8_t>(slot)));
  EXPECT_TRUE(PlanPurchase(own, All, sword, wish, 0).Done());
  wish.Count = 2;  // one of them finds room
  const Trade two = PlanPurchase(own, All, sword, wish, 0);
  EXPECT_EQ(two.Moves[0].Result.Code, BagFull);
  EXPECT_EQ(two.Gold, 0);
}

TEST(TradeTest, TokensAreTakenFromAsManyStacksAsItNeeds) {
  const auto& ring = Good("NPC_CH_ACCESSORY", 1, 1);
  ASSERT_EQ(ring.PaidIn, gamedata::Currency::Tokens);
  net::OwnCharacterState own = Customer();
  // 8 tokens in two stacks; the ring takes 4 of them, which the 3 in slot 13 can't pay alone.
  own.Inventory = {NewItem(Row("ITEM_ETC_FERRY_TOKEN"), 13, 3),
                   NewItem(Row("ITEM_ETC_FERRY_TOKEN"), 14, 5)};
  const net::ItemMove wish{.Kind = net::MoveKind::BuyWithTokens, .Count = 1};
  const Trade trade = PlanPurchase(own, All, ring, wish, 10);
  EXPECT_EQ(trade.Gold, 0);
  for (const auto& move : trade.Moves) net::ApplyMove(own, move);
  EXPECT_EQ(net::CountBagItems(own, Row("ITEM_ETC_FERRY_TOKEN").Id), 4);
  EXPECT_EQ(net::CountBagItems(own, ring.RefId), 1);
  net::ItemMove cheat = wish;
  cheat.Kind = net::MoveKind::Buy;  // for gold
  EXPECT_FALSE(PlanPurchase(own, All, ring, cheat, 0).Done());
  own.Inventory.clear();
  EXPECT_EQ(PlanPurchase(own, All, ring, wish, 0).Moves[0].Result.Code, NotEnoughTokens);
}

TEST(TradeTest, WhatWasSoldComesBackAsItWas) {
  net::OwnCharacterState own = Customer();
  // One that can be sold, at 13, and three that can't: a sword worn at 6, a thimble at 14, which
  // isn't bought, and one at 16 whose pet is out. Nothing lies at 15.
  own.Inventory = {NewItem(Row("ITEM_CH_SWORD_01_A"), 13), NewItem(Row("ITEM_CH_SWORD_01_A"), 6),
                   NewItem(Row("ITEM_ETC_THIMBLE"), 14), NewItem(Row("ITEM_ETC_THIMBLE"), 16)};
  own.Inventory[0].PlusLevel = 7;
  own.Inventory[3].Class = net::ItemClass::Pet;
  own.Inventory[3].LinkedPetId = 5;
  const auto sell = [&](std::uint8_t slot) {
    return PlanSale(own, All, {.Kind = net::MoveKind::Sell, .Source = slot, .Count = 1});
  };
  EXPECT_EQ(sell(6).Moves[0].Result.Code, TakeItOffFirst);
  EXPECT_EQ(sell(14).Moves[0].Result.Code, NotThisThing);
  EXPECT_EQ(sell(15).Moves[0].Result.Code, ItemGone);
  EXPECT_EQ(sell(16).Moves[0].Result.Code, PetIsOut);
  const Trade sale = sell(13);
  EXPECT_GT(sale.Gold, 0);
  net::ApplyMove(own, sale.Moves[0]);
  ASSERT_EQ(StillThere(own).Things.size(), 1u);
  const auto back = PlanBuyBack(own, All, 0, 0);
  // Buying back costs what the sale brought, and the sword is still +7.
  EXPECT_EQ(back.Gold, -sale.Gold);
  EXPECT_EQ(back.Message.Item.PlusLevel, 7);
  EXPECT_EQ(PlanBuyBack(own, All, 1, 0).Message.Result.Code, ItemGone);
}

TEST(TradeTest, RepairsCostTheirShareOfThePrice) {
  net::OwnCharacterState own = Customer();
  const gamedata::ObjectRow& row = Row("ITEM_CH_SWORD_01_A");
  own.Inventory = {NewItem(row, 6), NewItem(row, 13), NewItem(row, 14)};
  const auto most = static_cast<std::uint32_t>(row.AsItem()->MaxDurability);
  EXPECT_EQ(PlanRepairOfAll(own, All).Message.Result.Code, NothingToRepair);
  own.Inventory[0].Durability = most - 1;
  own.Inventory[1].Durability = 0;
  own.Inventory[2].Durability = 0;
  own.Inventory[2].RentKind = 1;  // only lent
  // The price of one lost point, rounded up: a price of 1'200 and 70 points would give (1'200 +
  // 69) / 70 = 18, where plain division gives 17.
  const std::int64_t price = row.AsItem()->Price, one = (price + most - 1) / most;
  EXPECT_EQ(PlanRepair(own, All, 6).Gold, -one);
  EXPECT_EQ(PlanRepair(own, All, 14).Message.Result.Code, CannotBeRepaired);
  // The second sword has nothing left and costs its full price, the first one point; the lent one
  // is left out.
  EXPECT_EQ(PlanRepairOfAll(own, All).Gold, -price - one);
  EXPECT_EQ(PlanRepairOfAll(own, All).Message.Things.size(), 2u);
  // Enough for the second sword alone, but the two are repaired together or not at all.
  own.Gold = static_cast<std::uint64_t>(price);
  EXPECT_EQ(PlanRepairOfAll(own, All).Message.Result.Code, NotEnoughGold);
}

TEST(TradeGoodsTest, TheyFillACartAndAreSoldForWhatTradersPay) {
  constexpr std::uint32_t Cart = 7;
  const net::BagId bag{net::BagKind::Pet, Cart};
  const auto& wool = Good("NPC_CH_SPECIALTY", 0, 0);
  const int stack = All.ItemKindOf(wool.RefId)->MostInStack;
  net::OwnCharacterState own = Customer();
  own.Gold = 100'000;
  own.Bags[bag].Size = 3;
  net::ItemMove wish{.Kind = net::MoveKind::BuyIntoTransport, .PetId = Cart};
  const auto load = [&](int count) {
    wish.Count = static_cast<std::uint16_t>(count);
    const Trade trade = PlanLoading(own, All, wool, wish, 10);
    // A refusal is applied as well and must leave the cart as it is, which carried() checks below.
    for (const auto& move : trade.Moves) net::ApplyMove(own, move);
    return trade;
  };
  const auto carried = [&] {
    int count = 0;
    for (const auto& item : own.Bags[bag].Items) count += item.Count;
    return count;
  };
  // The wool costs 450: with 10 percent on top that makes 495 to load, and at 130 percent 585 to
  // sell.
  EXPECT_EQ(load(stack / 2).Gold, -495 * stack / 2);
  EXPECT_EQ(load(stack / 2).Moves[0].Target, 0) << "onto the others";
  EXPECT_EQ(own.Bags[bag].Items.size(), 1u);
  // One slot is full and two are free, which hold 2 * stack; one more doesn't fit.
  EXPECT_EQ(load(2 * stack + 1).Moves[0].Result.Code, PetBagFull);
  EXPECT_EQ(carried(), stack) << "all of them or none";
  EXPECT_EQ(load(0).Moves[0].Result.Code, ItemGone);
  own.Gold = 494;
  EXPECT_EQ(load(1).Moves[0].Result.Code, NotEnoughGold);
  wish.PetId = Cart + 1;
  EXPECT_FALSE(load(1).Done()) << "there is no such cart";

  // None of them goes between the own bag and a pet's; a draught does.
  own.Bags[bag].Items.push_back(NewItem(Row("ITEM_ETC_HP_POTION_01"), 2, 5));
  // Wool in the own bag too, so that both ways can be tried.
  own.Inventory = {NewItem(*All.Data().ObjectById(wool.RefId), 16)};
  const auto carry = [&](net::MoveKind way, std::uint8_t from, std::uint8_t to) {
    return PlanAnswer(own, All, {.Kind = way, .Source = from, .Target = to, .PetId = Cart})
        .front()
        .Result.Code;
  };
  EXPECT_EQ(carry(net::MoveKind::PetToBag, 0, 15), NotHere);
  EXPECT_EQ(carry(net::MoveKind::BagToPet, 16, 1), NotHere);
  EXPECT_EQ(carry(net::MoveKind::PetToBag, 2, 16), NotHere) << "they would change places";
  // A code of 0 is success; the draught goes into a free slot.
  EXPECT_EQ(carry(net::MoveKind::PetToBag, 2, 15), 0);

  const auto sell = [&](std::uint8_t slot, std::uint16_t count) {
    return PlanUnloading(
        own, All,
        {.Kind = net::MoveKind::SellFromTransport, .Source = slot, .Count = count, .PetId = Cart},
        130);
  };
  EXPECT_EQ(sell(0, 10).Gold, 5'850);
  // These sales are planned and not applied, so the stack is still whole here in spite of the 10
  // above.
  EXPECT_EQ(sell(0, 60'000).Gold, 585 * stack) << "no more than lie there";
  // Slot 2 holds the draught, which isn't trade goods, and slot 1 holds nothing.
  EXPECT_EQ(sell(2, 1).Moves[0].Result.Code, NotHere);
  EXPECT_EQ(sell(1, 1).Moves[0].Result.Code, ItemGone);
}

}  // namespace
}  // namespace rules
