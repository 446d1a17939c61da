/*
 * Sells from a stall to somebody who never enters it: Aldis registers his stall, Mirelle searches
 * the network and buys an offer from the page she got. The fixture lays out one stack and leaves
 * the stall at rest, so a test has to call Trade before anything can be found. An offer goes back
 * to the realm with the price, count and serial that were seen, and is refused if the stall has
 * changed since. The later tests set the network against a visitor inside the stall, a keeper who
 * has gone offline, a place outside the towns, and a price in silk.
 */
#include "realm/trade/stall_network.h"

#include <gtest/gtest.h>

#include "net/guard/mall_prices.h"
#include "net/records/bag_rules.h"
#include "net/records/mall.h"
#include "realm/groups/offline_stalls.h"
#include "realm/groups/stalls.h"
#include "realm/trade/silk.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/market.h"
#include "rules/stalls.h"
#include "table_for_two.h"

namespace realm {
namespace {

using net::StallChange;
using net::UpdateStall;

constexpr std::uint8_t Potions = net::FirstBagSlot;

// Aldis keeps a stall in the town, and Mirelle looks for things.
class StallNetworkTest : public testing::Test {
 protected:
  // Twenty potions at 180 each come to 3'600, the sum that the tests below reckon with. Nothing
  // here sets the stall going.
  StallNetworkTest() {
    table_.Send(table_.Aldis, net::OpenStall{"Potions"});
    table_.Send(
        table_.Aldis,
        UpdateStall{
            .What = StallChange::Added, .BagSlot = Potions, .Count = 20, .Price = 180, .Text = {}});
  }
  // Network 1 asks for a place in the network and 0 does without. Trade(false) puts the stall to
  // rest, which is how the tests go about a change.
  void Trade(bool trades = true, std::uint16_t network = 1) {
    table_.Send(table_.Aldis, UpdateStall{.Operating = trades, .Network = network, .Text = {}});
  }
  // Send runs the realm and both sessions before it returns, so the page has come while the
  // subscription still lives. Without an answer the page stays as it was made, with no offers.
  net::NetworkPage Search(std::uint32_t type = 0, std::uint8_t degree = 0) {
    net::NetworkPage page;
    const auto hears = table_.Mirelle.Session.On<net::NetworkPage>(
        [&page](const net::NetworkPage& received) { page = received; });
    table_.Send(table_.Mirelle, net::SearchNetwork{.Type = type, .Degree = degree});
    return page;
  }
  // Hands back what was seen, unaltered, so that the realm can compare it with what lies there
  // now. 99 remains if no answer comes, which keeps silence apart from 0 for success.
  std::uint16_t Buy(const net::StallNetworkOffer& offer) {
    std::uint16_t code = 99;
    const auto hears = table_.Mirelle.Session.On<net::NetworkBought>(
        [&code](const net::NetworkBought& bought) { code = bought.Result.Code; });
    table_.Send(table_.Mirelle, net::BuyFromNetwork{offer.SellerId, offer.Slot, offer.Price,
                                                    offer.Count, offer.Degree, offer.Serial});
    return code;
  }

  TableForTwo table_;
  Stalls& stalls_ = table_.World.Use<Stalls>();
};

TEST_F(StallNetworkTest, FindsWhatItsMembersHaveAndSellsItForAFee) {
  Trade(true, 0);
  EXPECT_TRUE(Search().Offers.empty()) << "he hasn't joined";
  // It is put to rest first and then opened again, this time with the network asked for.
  Trade(false);
  Trade();
  // The same stack must be missed by a wrong type and by a wrong degree, and found by its type
  // alone with the degree left at 0.
  constexpr std::uint32_t Weapons = 1, Draughts = 31;
  EXPECT_TRUE(Search(Weapons).Offers.empty());
  EXPECT_TRUE(Search(Draughts, 5).Offers.empty());
  const net::NetworkPage found = Search(Draughts);
  ASSERT_EQ(found.Offers.size(), 1u);
  EXPECT_EQ(found.Pages, 1);
  EXPECT_EQ(found.Offers[0].SellerName, "Aldis");

  std::uint64_t fee = 0;
  const auto hears = table_.Aldis.Session.On<net::NetworkFee>(
      [&fee](const net::NetworkFee& told) { fee = told.Gold; });
  const std::uint64_t his = table_.Aldis.One.State.Gold, hers = table_.Mirelle.One.State.Gold;
  EXPECT_EQ(Buy(found.Offers[0]), 0);
  // One per cent of the sale: 20 times 180 is 3'600, and a hundredth of that is 36. The seller
  // bears it, while the buyer pays the plain price.
  EXPECT_EQ(fee, 36u);
  EXPECT_EQ(table_.Aldis.One.State.Gold, his + 3'600 - 36);
  EXPECT_EQ(table_.Mirelle.One.State.Gold, hers - 3'600);
  // What each session believes it has must agree with what the realm keeps, or the client would
  // show the wrong gold.
  for (const Guest* one : {&table_.Aldis, &table_.Mirelle})
    EXPECT_EQ(one->Session.OwnCharacter().Gold, one->One.State.Gold);
  EXPECT_EQ(Buy(found.Offers[0]), rules::GoodsGone);
}

TEST_F(StallNetworkTest, NobodyBuysWhatHasChangedSince) {
  Trade();
  const net::StallNetworkOffer seen = Search().Offers.at(0);
  Trade(false);
  EXPECT_TRUE(Search().Offers.empty()) << "it is being changed";
  EXPECT_EQ(Buy(seen), rules::GoodsGone);
  // Count and price are set to what they were, so neither can give the change away; the offer seen
  // earlier must be refused all the same.
  table_.Send(table_.Aldis,
              UpdateStall{.What = StallChange::Goods, .Count = 20, .Price = 180, .Text = {}});
  Trade();
  EXPECT_EQ(Buy(seen), rules::JustChanged) << "the same price, but not the same offer";
  net::StallNetworkOffer other = Search().Offers.at(0);
  // Now the rest of the offer is up to date and just the price is made up. The buyer can't name
  // one of her own.
  other.Price = 1;
  EXPECT_EQ(Buy(other), rules::JustChanged);
  // Taken from the realm's own state, so that a fresh and correct offer fails for want of gold
  // alone.
  table_.Mirelle.One.State.Gold = 0;
  EXPECT_EQ(Buy(Search().Offers.at(0)), rules::TooLittleGold);
}

TEST_F(StallNetworkTest, WhicheverWayTheyComeOneBuyerGetsIt) {
  Trade();
  net::SpawnRecord shown = MadeUpPlayer("Isolde");
  shown.Position = table_.Aldis.One.Body->Walk.At(table_.World.Now());
  PracticeCharacter& isolde = table_.World.Use<StandIns>().Come(shown);
  isolde.State.Gold = 10'000;
  stalls_.Enter(isolde, table_.Aldis.One.State.UniqueId);
  // A visitor who buys too soon after a change is told JustChanged, so some time has to pass
  // before Isolde's purchase can go through.
  table_.Pass(std::chrono::seconds(3));
  const net::StallNetworkOffer offer = Search().Offers.at(0);
  const std::uint64_t hers = table_.Mirelle.One.State.Gold;
  // Mirelle already holds the offer when Isolde buys the goods inside the stall: 10'000 less 3'600
  // leaves 6'400. Mirelle's purchase then finds nothing and must not cost her gold.
  stalls_.Buy(isolde, 0);
  EXPECT_EQ(isolde.State.Gold, 6'400u);
  EXPECT_EQ(Buy(offer), rules::GoodsGone);
  EXPECT_EQ(table_.Mirelle.One.State.Gold, hers);
}

TEST_F(StallNetworkTest, SellsWhileTheKeeperSleeps) {
  Trade();
  using enum net::OfflineStallAnswer::Outcome;
  // This has to come before the line is cut, since a keeper who merely loses his line has his
  // stall closed.
  ASSERT_EQ(table_.World.Use<OfflineStalls>().Start(table_.Aldis.One), Started);
  table_.Aldis.One.Player->Cut();
  table_.Pass(std::chrono::seconds(1));
  const std::uint64_t his = table_.Aldis.One.State.Gold;
  EXPECT_EQ(Buy(Search().Offers.at(0)), 0);
  EXPECT_EQ(table_.Aldis.One.State.Gold, his + 3'600 - 36);
}

TEST_F(StallNetworkTest, IsThereInTownsOnly) {
  Trade();
  // Setting the Walk puts her there at once, without a journey or a gate. The search is judged by
  // where she stands at that moment, not by where the stall is.
  table_.Mirelle.One.Body->Walk = Walker(net::Place{97 << 8 | 167, 900, 0, 900});
  EXPECT_EQ(Search().Result.Code, rules::NetworkIsClosed);
  std::uint16_t registered = 0;
  const auto hears = table_.Aldis.Session.On<net::NetworkRegistered>(
      [&registered](const net::NetworkRegistered& told) { registered = told.Code; });
  table_.Aldis.One.Body->Walk = Walker(net::Place{97 << 8 | 167, 900, 0, 900});
  // Registering is tried when the stall opens, so it is closed for a change and opened again to
  // get an answer from the new place.
  Trade(false);
  Trade();
  EXPECT_EQ(registered, rules::NotInATown);
  // Being refused by the network doesn't stop the stall itself: it trades on for those who walk
  // in.
  EXPECT_TRUE(stalls_.Of(table_.Aldis.One)->Operating);
  EXPECT_FALSE(stalls_.Of(table_.Aldis.One)->InNetwork);
}

TEST_F(StallNetworkTest, SellsForSilkAtThePriceThatWasSeen) {
  table_.Send(table_.Aldis, net::SetStallPrice{0, 3});
  Trade();
  const net::StallNetworkOffer offer = Search().Offers.at(0);
  // There is no price in gold, which must not be read as free; the first attempt below makes sure
  // of that.
  EXPECT_EQ(offer.Price, 0u);
  net::PriceQuote quote;
  const auto hears = table_.Mirelle.Session.On<net::PriceQuotes>(
      [&quote](const net::PriceQuotes& told) { quote = told.Quotes.at(0); });
  table_.Send(table_.Mirelle, net::AskPrices{{{offer.SellerId, offer.Slot, offer.Serial}}});
  // The quote is for the whole stack: 20 pieces at 3 silk each are 60.
  EXPECT_EQ(quote.Amount, 60u);

  auto& silk = table_.World.Use<Silk>();
  net::SpawnRecord shown = MadeUpPlayer("Isolde");
  shown.Position = table_.Aldis.One.Body->Walk.At(table_.World.Now());
  PracticeCharacter& isolde = table_.World.Use<StandIns>().Come(shown);
  const std::uint32_t before = silk.Of(isolde);
  // An amount of 0 makes no promise at all, so the sale is tried with nothing offered. Otherwise
  // the promise names seller, slot, amount and tag, and is taken out again for this one sale.
  const auto buys = [&](std::uint32_t amount, std::uint32_t tag) {
    if (amount > 0)
      silk.Promise(isolde, {offer.SellerId, offer.Slot, net::PriceAndTag(amount, tag)});
    return stalls_.Sell(table_.Aldis.One, isolde, offer.Slot, silk.TakePromise(isolde));
  };
  EXPECT_EQ(buys(0, 0), rules::JustChanged) << "nobody gets it for no gold";
  // One silk too little, then the right amount with a wrong tag: both must match the quote.
  // Neither attempt may take any silk, which is looked at before the one that succeeds.
  EXPECT_EQ(buys(59, quote.Tag), rules::JustChanged);
  EXPECT_EQ(buys(60, quote.Tag + 1), rules::JustChanged);
  EXPECT_EQ(silk.Of(isolde), before);
  const std::uint32_t his = silk.Of(table_.Aldis.One);
  EXPECT_EQ(buys(60, quote.Tag), 0);
  EXPECT_EQ(silk.Of(isolde), before - 60);
  EXPECT_EQ(silk.Of(table_.Aldis.One), his + 60);
}

}  // namespace
}  // namespace realm
