/*
 * Runs the open market window against a practice realm: searching, listing, buying, selling,
 * collecting and placing orders. The window sends its requests through OpenMarket and the session,
 * and chat orders to the realm make another character trade or make answers late. Show moves
 * frames, market and realm on together, so a test acts first, then shows for a while, then checks
 * what is laid out. The fixture leaves two listings by Isolde on the market, which the counts in
 * the tests rely on.
 */
#include "features/npc/open_market.h"

#include "features/messages/game_messages.h"
#include "features/messages/side_notices.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/trade/silk_prices.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "realm/trade/market.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

using Window = hud::OpenMarketWindow;

class OpenMarketTest : public tests::HudScreen {
 protected:
  OpenMarketTest() {
    own_.OnSession(session_);
    silk_.OnSession(session_);
    market_.OnSession(session_);
    notices_.OnHud(hud_);
    market_.OnHud(hud_);
    hud_.OwnCharacter = [this] { return own_.OwnCharacter(); };
    // Everything that listens to the session is attached by now; the orders below need the realm
    // to be there.
    realm_.emplace(session_, Own);
    heard_ = session_.On<net::MarketPageReceived>([this](const auto&) { ++pages_; });
    // Read anew at each call, so a test can send the player away from the keeper by changing the
    // flag.
    Shown().Trades = [this] { return atKeeper_; };
    Order("!market");
    Order("!person Isolde 33 yes");
    Order("!as Isolde lists 61401 20 180");
    // Unlike the first listing this one has no price in gold but one of 9 silk, which the buying
    // test looks for.
    Order("!as Isolde lists 71 1 0 9");
  }
  void Order(const std::string& order) {
    ASSERT_TRUE(realm_->Realm.World.Obeys(*realm_->Realm.Player(), order));
    realm_->Answer();
  }
  void Show(double seconds, bool answered = true) {
    // Each step draws a frame, lets the market act on it and then gives the realm 50 ms. Without
    // answers the realm stands still while the client's clock runs on, which is how a lost answer
    // is played.
    for (double shown = 0; shown < seconds; shown += FrameTime) {
      Frames(1);
      market_.Tick(engine_.Time().RealTime());
      market_.Check();
      if (answered) realm_->Pass(std::chrono::milliseconds(50));
    }
  }
  Window& Shown() { return *hud_.OpenMarket; }

  net::GameSession session_;
  OwnCharacterSource own_;
  GameMessages messages_{data_, hud_};
  SilkPrices silk_{messages_};
  SideNotices notices_{hud_};
  NpcTalk talk_{hud_};
  NpcMenu menu_{hud_, data_, own_, talk_};
  net::GuardValueTable guard_;
  OpenMarket market_{
      {hud_, data_, sample::GameTables::Get(), messages_, silk_, talk_, menu_, guard_}};
  std::optional<tests::LoneSession> realm_;
  engine::Subscription heard_;
  int pages_ = 0;
  bool atKeeper_ = true;
};

TEST_F(OpenMarketTest, ACategoryTappedOftenIsAskedForOnce) {
  Shown().Open = true;
  Show(1);
  ASSERT_EQ(Shown().Laid().Listings.size(), 2u);
  // Opening the window has already fetched a page, so counting starts afresh here.
  pages_ = 0;
  for (int i = 0; i < 5; ++i) Shown().Search(1, "");
  Show(1);
  EXPECT_EQ(pages_, 1);
  EXPECT_EQ(Shown().Laid().Listings.size(), 1u);
  // An answer that never comes is missed, and no older one is taken for it.
  Shown().Search(0, "");
  // Nine seconds without an answer are longer than the window waits.
  Show(9, false);
  EXPECT_FALSE(Shown().Laid().Waiting);
}

TEST_F(OpenMarketTest, ALateAnswerFillsNoOtherList) {
  Shown().Open = true;
  Show(1);
  // This answer is held back beyond the window's patience, so it belongs to a question that has
  // been given up. It carries the single listing of category 1, and must not fill the search for
  // category 0 that follows, which has two.
  Order("!next SearchMarket late 9000");
  Shown().Search(1, "");
  Show(8.5);
  ASSERT_FALSE(Shown().Laid().Waiting) << "he has given it up";
  Order("!next SearchMarket late 1000");
  Shown().Search(0, "");
  Order("!next SearchMarket late 1500");  // he asks once more, since the first answer is too old
  Show(1.3);
  EXPECT_EQ(Shown().Laid().Listings.size(), 2u);
  Order("!next SearchMarket late 2000");
  // The search before was asked twice, so an answer to it may still come in. One listing at the
  // end shows that only the answer for category 1 was laid out.
  Shown().Search(1, "");
  Show(3);
  EXPECT_EQ(Shown().Laid().Listings.size(), 1u) << "it has the second answer to the one before";
}

TEST_F(OpenMarketTest, ListsWhatWasPricedAndNothingElse) {
  Shown().Open = true;
  Show(1);
  Shown().SendListing(*net::ItemIn(session_.OwnCharacter().Inventory, 13));
  ASSERT_TRUE(hud_.StoreBox->Open);
  // Another one of its kind, and a better one.
  net::ItemIn(session_.ChangeOwn({net::OwnPart::Bag}).Inventory, 13)->PlusLevel = 7;
  // The box was opened for the thing as it was before the change above. What lies in the slot now
  // is no longer what was priced, so confirming sends no listing.
  hud_.StoreBox->FillAmounts(25, 1);
  hud_.StoreBox->ConfirmAmount();
  Show(1);
  EXPECT_EQ(Shown().Laid().State.OpenListings, 0);
}

TEST_F(OpenMarketTest, BuysForSilkAndSellsWhatTheBagHas) {
  Shown().Open = true;
  Show(1);
  // A copy, since buying changes the list that is laid out.
  const auto listings = Shown().Laid().Listings;
  const std::uint64_t gold = session_.OwnCharacter().Gold;
  Shown().Buy(listings.at(1));
  ASSERT_TRUE(hud_.Questions.IsOpen());
  EXPECT_NE(hud_.Questions.Shown().Note.find("9 Silk"), std::string::npos);
  hud_.Questions.Confirm();
  Show(1);
  // The price was in silk, so the gold must be untouched.
  EXPECT_EQ(session_.OwnCharacter().Gold, gold);
  EXPECT_EQ(Shown().Laid().Listings.size(), 1u);

  // Copied by value, because the listing takes goods out of the bag while the id is still needed
  // further down.
  const net::InventoryItem thing = *net::ItemIn(session_.OwnCharacter().Inventory, 13);
  Shown().SendListing(thing);
  ASSERT_TRUE(hud_.StoreBox->Open);
  // Ten pieces at 25 each, which makes the 250 of the proceeds once Isolde has bought them.
  hud_.StoreBox->FillAmounts(25, 10);
  hud_.StoreBox->ConfirmAmount();
  Shown().ShowTab(Window::OwnGoods);
  Show(1);
  ASSERT_EQ(Shown().Laid().Listings.size(), 1u);
  Order("!as Isolde fetches " + std::to_string(thing.RefId));
  Show(1);
  EXPECT_EQ(Shown().Laid().State.Proceeds, 250u);
  // The notice tells of it, and leads there.
  Shown().Close();
  Show(0.2);
  EXPECT_EQ(hud_.SideNotices->OpenMarketAlarm.Count(), 1);
  EXPECT_EQ(hud_.OpenMarketAlarm->Waiting(), 1);
  // The page is set to buying and the player is away from the keeper, so the tap on the notice has
  // to lead to his own goods by itself.
  Shown().Page = Window::Buying;
  atKeeper_ = false;
  hud_.SideNotices->OpenMarketAlarm.Tapped(0);
  Show(1);
  EXPECT_TRUE(Shown().Open);
  Photograph("market-away");
  Shown().ShowTab(Window::Buying);
  Show(1);
  EXPECT_EQ(Shown().Page, Window::OwnGoods) << "from the meadow it leads to nothing else";
  ASSERT_EQ(Shown().Laid().Listings.size(), 1u);
  // Collecting pays the 250 out, and both the notice and the sold listing go with it.
  Shown().Collect();
  Show(1);
  EXPECT_EQ(hud_.SideNotices->OpenMarketAlarm.Count(), 0);
  EXPECT_EQ(session_.OwnCharacter().Gold, gold + 250);
  EXPECT_TRUE(Shown().Laid().Listings.empty());

  // Gold of an order that has run out waits there alone, and isn't forgotten.
  session_.Send(net::SendOrder{thing.RefId, 5, 3});
  Show(1);
  EXPECT_EQ(hud_.SideNotices->OpenMarketAlarm.Count(), 0);
  // Moves the realm's time past the end of the order. Collecting then brings the gold back to the
  // same sum as before, so an order that found no seller costs nothing.
  Order("!later 86500");
  Show(1);
  EXPECT_EQ(hud_.SideNotices->OpenMarketAlarm.Count(), 1);
  Shown().Collect();
  Show(1);
  EXPECT_EQ(hud_.SideNotices->OpenMarketAlarm.Count(), 0);
  EXPECT_EQ(session_.OwnCharacter().Gold, gold + 250);
}

}  // namespace
}  // namespace features
