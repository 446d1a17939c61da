/*
 * Checks a market that holds goods and gold between sellers and buyers, both through the messages
 * of clients and through direct calls on Market. Listing takes the goods out of the bag at once.
 * Gold from a sale waits in the market until TakeProceeds, while silk is credited straight away.
 * Kept() tells what the market still holds, and some tests use it to see that nothing stays
 * behind. The last test adds it to what the people own and demands that the sums stay the same at
 * each step.
 */
#include "realm/trade/market.h"

#include <gtest/gtest.h>
#include <random>

#include "net/records/bag_rules.h"
#include "realm/town/counter.h"
#include "realm/trade/silk.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/market.h"
#include "rules/stalls.h"
#include "table_for_two.h"

namespace realm {
namespace {

using std::chrono::hours;
using Stage = net::MarketListing::Stage;

constexpr std::uint8_t Potions = net::FirstBagSlot;

class MarketTest : public testing::Test {
 protected:
  // Lets both guests use the market wherever they stand. Without it their requests would be
  // refused, as MeadowTest shows with a table that is left as it is.
  MarketTest() {
    for (const Guest* one : {&table_.Aldis, &table_.Mirelle})
      ServeAnywhere(*one->One.Player, net::TalkOption::OpenMarket);
  }
  PracticeCharacter& Aldis() { return table_.Aldis.One; }
  PracticeCharacter& Mirelle() { return table_.Mirelle.One; }
  PracticeCharacter& Call(const char* name) {
    net::SpawnRecord shown = MadeUpPlayer(name);
    shown.Position = Aldis().Body->Walk.At(table_.World.Now());
    PracticeCharacter& one = table_.World.Use<StandIns>().Come(shown);
    one.State.Gold = 50'000;
    return one;
  }
  // Somebody's question, and what he reads.
  template <class Question>
  net::MarketPageReceived Ask(Guest& one, const Question& question) {
    // The subscription lasts until the return, long enough for the reply that Send brings in. If
    // no page arrives, the empty default is returned, so a refusal looks like a search without
    // hits.
    net::MarketPageReceived page;
    const auto hears = one.Session.On<net::MarketPageReceived>(
        [&page](const net::MarketPageReceived& received) { page = received; });
    table_.Send(one, question);
    return page;
  }
  // Returns the last code that Mirelle's client was told during the deed, 0 for no error. Errors
  // that Aldis reads don't show up here.
  std::uint16_t Try(const std::function<void()>& deed) {
    std::uint16_t code = 0;
    const auto hears = table_.Mirelle.Session.On<net::MarketError>(
        [&code](const net::MarketError& error) { code = error.Code; });
    deed();
    return code;
  }
  // Both prices are for one piece: 20 at 50 cost the buyer 1'000.
  void List(std::uint16_t count, std::uint64_t price, std::uint32_t silk = 0) {
    table_.Send(table_.Aldis, net::ListItem{Potions, count, price, silk});
  }
  // Takes the first hit as Mirelle finds it. With an empty market at() throws, and the test ends
  // there.
  std::uint64_t Only() { return Ask(table_.Mirelle, net::SearchMarket()).Listings.at(0).ListingId; }

  // The order counts: market_ comes out of the world in table_ and potion_ is read from Aldis's
  // bag, so table_ has to be made first.
  TableForTwo table_;
  Market& market_ = table_.World.Use<Market>();
  const std::uint32_t potion_ = net::ItemIn(Aldis().State.Inventory, Potions)->RefId;
};

TEST_F(MarketTest, SellsWhileTheSellerIsAway) {
  net::OpenMarketState state;
  const auto hears = table_.Aldis.Session.On<net::OpenMarketState>(
      [&state](const net::OpenMarketState& told) { state = told; });
  const int had = net::CountBagItems(Aldis().State, potion_);
  List(20, 50);
  EXPECT_EQ(net::CountBagItems(Aldis().State, potion_), had - 20);
  EXPECT_EQ(state.OpenListings, 1);
  // Neither group 1 nor the text fits the potion. In group 3 the text finds it although it is
  // written in capitals.
  EXPECT_TRUE(Ask(table_.Mirelle, net::SearchMarket{.Group = 1}).Listings.empty());
  EXPECT_TRUE(Ask(table_.Mirelle, net::SearchMarket{.Text = "sword"}).Listings.empty());
  EXPECT_EQ(Ask(table_.Mirelle, net::SearchMarket{.Group = 3, .Text = "DRAUGHT"}).Listings.size(),
            1u);
  EXPECT_EQ(Ask(table_.Mirelle, net::SearchMarketItem{potion_}).Listings.size(), 1u);
  EXPECT_TRUE(Ask(table_.Mirelle, net::OwnListings()).Listings.empty());

  // The seller is offline from here on. Both purses are read after that, so the differences below
  // come from the sale alone.
  Aldis().Player->Cut();
  table_.Pass(std::chrono::seconds(1));
  const std::uint64_t gold = Aldis().State.Gold, hers = Mirelle().State.Gold;
  EXPECT_EQ(Try([&] { table_.Send(table_.Mirelle, net::BuyListing{Only()}); }), 0);
  EXPECT_EQ(Mirelle().State.Gold, hers - 1'000);
  EXPECT_TRUE(Ask(table_.Mirelle, net::SearchMarket()).Listings.empty());

  table_.Aldis.Join();
  table_.Answer();
  // The 20 * 50 = 1'000 have waited for him, and he is told of them when he comes back.
  EXPECT_EQ(state.Proceeds, 1'000u);
  EXPECT_EQ(state.Sold, 1);
  table_.Send(table_.Aldis, net::TakeProceeds());
  // The second request finds nothing left to pay, so his gold grows by 1'000 and not by 2'000.
  table_.Send(table_.Aldis, net::TakeProceeds());
  EXPECT_EQ(Aldis().State.Gold, gold + 1'000);
  EXPECT_EQ(state.Sold, 0);
}

// Whatever a client claims: nobody serves him here.
TEST(MeadowTest, StorageAndMarketAreOutOfReach) {
  TableForTwo meadow;
  Guest& one = meadow.Aldis;
  // With 500 in the storage, taking out 500 can't fail for want of gold: it is the place that
  // refuses it.
  one.One.State.Bags[{net::BagKind::Storage}].Gold = 500;
  const auto bag = one.One.State.Inventory;
  const std::uint64_t gold = one.One.State.Gold;
  int refused = 0;
  const auto moves = one.Session.On<net::ItemMoved>(
      [&refused](const net::ItemMoved& moved) { refused += !moved.Result.Done(); });
  const auto errors = one.Session.On<net::MarketError>([&refused](const auto&) { ++refused; });
  meadow.Send(one, net::ItemMove{.Kind = net::MoveKind::Deposit, .Source = Potions, .Target = 0});
  meadow.Send(one, net::ItemMove{.Kind = net::MoveKind::TakeGold, .Gold = 500});
  meadow.Send(one, net::ListItem{Potions, 1, 5});
  meadow.Send(one, net::SendOrder{bag.front().RefId, 1, 5});
  meadow.Send(one, net::SearchMarket());
  meadow.Send(one, net::MarketPage{1});
  // Deposit and withdrawal come back as failed moves, the listing, the order, the search and the
  // page as market errors: 2 + 4 = 6.
  EXPECT_EQ(refused, 6);
  EXPECT_EQ(one.One.State.Inventory, bag);
  EXPECT_EQ(one.One.State.Gold, gold);
  bool sees = false;
  const auto pages = one.Session.On<net::MarketPageReceived>([&sees](const auto&) { sees = true; });
  meadow.Send(one, net::OwnListings());
  EXPECT_TRUE(sees) << "what is his own";
}

TEST_F(MarketTest, RefusesInOneWordAndKeepsEverythingInItsPlace) {
  List(20, 50);
  const std::uint64_t id = Only();
  // One coin short of 20 * 50 = 1'000.
  Mirelle().State.Gold = 999;
  EXPECT_EQ(Try([&] { table_.Send(table_.Mirelle, net::BuyListing{id}); }), rules::TooLittleGold);
  // The second value stands for the price the buyer has seen, and 5 doesn't agree with the
  // listing. She still has 999 gold, so this is checked before her purse.
  EXPECT_EQ(Try([&] { table_.Send(table_.Mirelle, net::BuyListing{id, 5}); }), rules::JustChanged);
  EXPECT_EQ(Try([&] { table_.Send(table_.Mirelle, net::CancelListing{id}); }), rules::GoodsGone)
      << "it isn't hers";
  Mirelle().State.Gold = 5'000;
  // Without things there is no stack to add to, and with the size cut down to the first bag slot
  // there is no free slot either. Both are put back afterwards, so that room plays no part in the
  // next purchase.
  const auto bag = std::exchange(Mirelle().State.Inventory, {});
  const auto size = std::exchange(Mirelle().State.BagSize, net::FirstBagSlot);
  EXPECT_EQ(Try([&] { table_.Send(table_.Mirelle, net::BuyListing{id}); }), rules::NoRoom);
  Mirelle().State.BagSize = size;
  Mirelle().State.Inventory = bag;
  // Taken back and bought in the same moment.
  table_.Aldis.Session.Send(net::CancelListing{id});
  EXPECT_EQ(Try([&] { table_.Send(table_.Mirelle, net::BuyListing{id}); }), rules::GoodsGone);
  EXPECT_EQ(Mirelle().State.Gold, 5'000u);
  EXPECT_TRUE(market_.Kept().Things.empty());
}

TEST_F(MarketTest, ADayIsTheLongest) {
  List(20, 50);
  const auto hers = [this] {
    return Try([this] { table_.Send(table_.Mirelle, net::ListItem{Potions, 1, 5}); });
  };
  // Ten listings are the limit for one seller. The one from Aldis doesn't count against hers.
  for (int i = 0; i < 10; ++i) EXPECT_EQ(hers(), 0);
  EXPECT_EQ(hers(), rules::ListingsFull);
  // An hour past the day that a listing lasts. It is gone from the search but stays among the
  // seller's own until he takes it back.
  table_.Pass(hours(25));
  const auto own = Ask(table_.Aldis, net::OwnListings()).Listings;
  ASSERT_EQ(own.size(), 1u);
  EXPECT_EQ(own[0].State, Stage::RunOut);
  EXPECT_TRUE(Ask(table_.Mirelle, net::SearchMarket()).Listings.empty());
  EXPECT_EQ(hers(), 0) << "what has run out makes room";
  const int had = net::CountBagItems(Aldis().State, potion_);
  table_.Send(table_.Aldis, net::CancelListing{own[0].ListingId});
  // Asked twice, given once: 20 pieces come back, not 40.
  table_.Send(table_.Aldis, net::CancelListing{own[0].ListingId});
  EXPECT_EQ(net::CountBagItems(Aldis().State, potion_), had + 20);
}

TEST_F(MarketTest, AnOrderTakesTheCheapestWhole) {
  PracticeCharacter& isolde = Call("Isolde");
  isolde.State.Inventory = Aldis().State.Inventory;
  market_.List(isolde, {.BagSlot = Potions, .Count = 10, .Price = 30});
  List(20, 40);
  List(30, 35);  // more than she wants
  const std::uint64_t gold = Mirelle().State.Gold = 10'000;
  // Sets 35 * 50 = 1'750 aside at once and takes whole listings, the cheapest first. The 10 at 30
  // leave 25 wanted, the 30 at 35 are more than that and are passed over, and the 20 at 40 leave
  // 5.
  table_.Send(table_.Mirelle, net::SendOrder{potion_, 35, 50});
  EXPECT_EQ(Mirelle().State.Gold, gold - 35 * 50);
  const auto bought = Ask(table_.Mirelle, net::OwnListings()).Listings;
  ASSERT_EQ(bought.size(), 2u);
  EXPECT_EQ(bought[0].Count, 10);
  EXPECT_EQ(bought[1].Count, 20);
  EXPECT_EQ(Ask(table_.Mirelle, net::OwnOrders()).Orders.at(0).Count, 5);
  // What comes later fills it as well.
  List(5, 50);
  EXPECT_TRUE(Ask(table_.Mirelle, net::OwnOrders()).Orders.empty());
  // Brings back what was set aside and not spent: 1'750 - 300 - 800 - 250 = 400.
  table_.Send(table_.Mirelle, net::TakeProceeds());
  EXPECT_EQ(Mirelle().State.Gold, gold - 10 * 30 - 20 * 40 - 5 * 50);
}

TEST_F(MarketTest, SilkGoesToTheSellerAtOnce) {
  PracticeCharacter& isolde = Call("Isolde");
  auto& silk = table_.World.Use<Silk>();
  // No gold but 3 silk for each piece, so the quote for 20 is 60.
  List(20, 0, 3);
  const std::uint64_t id = Only();
  const std::uint32_t hers = silk.Of(isolde), his = silk.Of(Aldis());
  const net::PriceQuote quote = market_.QuoteOf({.Serial = id});
  EXPECT_EQ(quote.Amount, 60u);
  // Without the quoted amount and its tag, a purchase for silk isn't carried out. The next call
  // names them and goes through.
  market_.Buy(isolde, {id});
  EXPECT_EQ(silk.Of(isolde), hers) << "not for no gold";
  market_.Buy(isolde, {id, net::PriceAndTag(quote.Amount, quote.Tag)});
  EXPECT_EQ(silk.Of(isolde), hers - 60);
  EXPECT_EQ(silk.Of(Aldis()), his + 60);
  EXPECT_TRUE(market_.Kept().Things.empty());
  EXPECT_EQ(market_.Kept().Gold, 0);
}

// At random and out of turn: no thing and no coin more or less, nor any silk.
TEST_F(MarketTest, NothingIsLostAndNothingDoubled) {
  // A fixed seed gives the same run each time, so the step named in a failure can be reached
  // again.
  std::minstd_rand random(1);
  // Gives 0 to count - 1. The count must be above 0, which is why an empty list is caught before
  // anything is drawn from it.
  const auto below = [&random](int count) {
    return static_cast<int>(random() % static_cast<unsigned>(count));
  };
  std::vector<PracticeCharacter*> people{&Aldis(), &Mirelle()};
  for (const char* name : {"Isolde", "Rowan", "Maren"}) {
    people.push_back(&Call(name));
    people.back()->State.Inventory = Mirelle().State.Inventory;
  }
  auto& silk = table_.World.Use<Silk>();
  const auto count = [&] {
    std::map<std::uint32_t, std::int64_t> sum;  // 0 is gold, 1 silk: no thing has these numbers
    // The market's share of the goods and the gold. No silk is added from it, because silk goes
    // straight from buyer to seller.
    Ledger::Change kept = market_.Kept();
    sum[0] = kept.Gold;
    for (const auto& [what, many] : kept.Things) sum[what] += many;
    for (PracticeCharacter* one : people) {
      sum[0] += static_cast<std::int64_t>(one->State.Gold);
      // An entry with a count of 0 still is one thing.
      for (const net::InventoryItem& item : one->State.Inventory)
        sum[item.RefId] += std::max<int>(1, item.Count);
      if (one != &Mirelle()) sum[1] += silk.Of(*one);  // she has Aldis's account
    }
    return sum;
  };
  const auto before = count();
  int bought = 0;
  for (int step = 0; step < 6'000; ++step) {
    PracticeCharacter& one = *people[static_cast<std::size_t>(below(5))];
    // The listings are those Mirelle sees, but the deed is done by whoever was drawn. So people
    // also try to take back what isn't theirs.
    const auto shown = below(3) == 0 ? Ask(table_.Mirelle, net::OwnListings()).Listings
                                     : Ask(table_.Mirelle, net::SearchMarket()).Listings;
    const std::uint64_t id =
        shown.empty()
            ? 0
            : shown[static_cast<std::size_t>(below(static_cast<int>(shown.size())))].ListingId;
    const std::uint64_t gold = one.State.Gold;
    switch (below(8)) {
      case 0:
      case 1:
      case 2: {
        const bool forSilk = below(4) == 0;
        // Slots 13 to 42, 0 to 5 pieces, and a price of 0 to 299 gold or 0 to 8 silk: offers of
        // nothing are part of the mix. Braces are evaluated from left to right, which keeps the
        // draws in order.
        market_.List(
            one, {static_cast<std::uint8_t>(13 + below(30)), static_cast<std::uint16_t>(below(6)),
                  static_cast<std::uint64_t>(forSilk ? 0 : below(300)),
                  static_cast<std::uint32_t>(forSilk ? below(9) : 0)});
        break;
      }
      case 3:
      case 4: {
        const net::PriceQuote quote = market_.QuoteOf({.Serial = id});
        // One purchase in five or so leaves the quote out, which a listing for silk doesn't
        // accept.
        market_.Buy(one, {id, quote.Amount == 0 || below(5) == 0
                                  ? 0
                                  : net::PriceAndTag(quote.Amount, quote.Tag)});
        // Adds 1 when gold was spent. Purchases for silk aren't counted.
        bought += one.State.Gold < gold;
        break;
      }
      case 5:
        market_.TakeBack(one, id);
        break;
      case 6:
        market_.Seek(one, {potion_, static_cast<std::uint16_t>(below(20)),
                           static_cast<std::uint64_t>(below(300))});
        break;
      default:
        market_.TakeProceeds(one);
    }
    // In about one step of 40 up to 19 hours go by, so that listings also run out along the way.
    if (below(40) == 0) table_.Pass(hours(below(20)));
    ASSERT_EQ(count(), before) << "step " << step;
  }
  // The sums would hold as well if nobody ever bought anything, so there must have been enough
  // sales.
  EXPECT_GT(bought, 50);
}

}  // namespace
}  // namespace realm
