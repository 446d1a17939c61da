/*
 * Plays the search and the purchase in the stall network against a realm where another person
 * offers three lots. Show runs the frames, the feature's tick and check, and then the realm, so a
 * wish from the window comes back as a page that fills the results. Pages are counted as they
 * arrive, which shows how many searches were really answered.
 */
#include "features/trade/stall_network.h"

#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/trade/silk_prices.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "realm/trade/stall_network.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

using Reach = realm::StallNetwork::Reach;

class StallNetworkTest : public tests::HudScreen {
 protected:
  StallNetworkTest() {
    silk_.OnSession(session_);
    network_.OnSession(session_);
    // The features and the orders below need the session in this sequence: listeners first, then
    // the realm, and only then the stall, which the realm has to set up.
    realm_.emplace(session_, Own);
    heard_ = session_.On<net::NetworkPage>([this](const net::NetworkPage&) { ++pages_; });
    network_.Staged = true;
    OnRealm().Where = Reach::Everywhere;
    Order("!person Isolde 33 yes");
    Order("!as Isolde stall Odds and ends");
    for (const char* goods : {"offer 61401 20 180", "offer 71 1 900", "offer 61401 5 30"})
      Order(std::string("!as Isolde ") + goods);
    Order("!as Isolde trade network");
  }
  realm::StallNetwork& OnRealm() { return realm_->Realm.World.Use<realm::StallNetwork>(); }
  void Order(const std::string& order) {
    ASSERT_TRUE(realm_->Realm.World.Obeys(*realm_->Realm.Player(), order));
    realm_->Answer();
  }
  void Show(double seconds, bool answered = true) {
    // The frames alone decide how long this lasts; the realm moves on by 50 milliseconds in each.
    // Unanswered, it stands still and a request stays open.
    for (double shown = 0; shown < seconds; shown += FrameTime) {
      Frames(1);
      network_.Tick(engine_.Time().RealTime());
      network_.Check();
      if (answered) realm_->Pass(std::chrono::milliseconds(50));
    }
  }
  hud::StallNetworkWindow& Window() { return *hud_.StallNet; }

  net::GameSession session_;
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  GameMessages messages_{data_, hud_};
  Chat talks_{hud_, messages_, options_, engine_.Time(), folder_.Path()};
  SilkPrices silk_{messages_};
  StallNetwork network_{{hud_, data_, sample::GameTables::Get(), messages_, talks_, silk_}};
  std::optional<tests::LoneSession> realm_;
  engine::Subscription heard_;
  int pages_ = 0;
};

TEST_F(StallNetworkTest, OpensWhereItReachesAndClosesWhenItsSearchSaysSo) {
  network_.Staged = false;
  network_.OpenStallNetwork();
  // Opened past OpenStallNetwork and while not staged, so the next frames have to close it again.
  Window().Open = true;  // another door
  Show(0.2);
  EXPECT_FALSE(Window().Open);
  network_.Staged = true;
  network_.OpenStallNetwork();
  Show(1);
  EXPECT_TRUE(Window().Open);
  EXPECT_EQ(Window().Results.Count(), 3);
  // The window is already open when the reach ends, so only the answer to a search can tell it to
  // close.
  OnRealm().Where = Reach::Nowhere;
  Window().PressSearch();
  Show(1);
  EXPECT_FALSE(Window().Open);
  EXPECT_TRUE(network_.IsIdle());
}

TEST_F(StallNetworkTest, AsksOnceForWhatIsTappedOften) {
  network_.OpenStallNetwork();
  Show(1);
  pages_ = 0;
  Window().ChooseClass(1);
  for (int i = 0; i < 5; ++i) Window().PressSearch();
  Show(1);
  EXPECT_EQ(pages_, 1);
  EXPECT_EQ(Window().Results.Count(), 1);
  // Of several wishes the first is answered, and the last.
  pages_ = 0;
  // The search for 2 goes out at once. Those for 3, 4 and 0 come while it is open, and each takes
  // the place of the one before, so only 0 follows. Class 0 finds all three lots.
  for (const int one : {2, 3, 4, 0}) {
    Window().ChooseClass(one);
    Window().PressSearch();
  }
  Show(1);
  EXPECT_EQ(pages_, 2);
  EXPECT_EQ(Window().Results.Count(), 3);
  // As often as a script says so.
  EXPECT_TRUE(Window().SortBy("price"));
  EXPECT_TRUE(Window().SortBy("price"));
  // 30 is the lowest of 180, 900 and 30, so the second call has not turned the order round.
  EXPECT_EQ(Window().Results.At(0, 0).Offer.Price, 30u);
  Show(1);
  EXPECT_EQ(pages_, 2) << "sorting asks nobody";
}

TEST_F(StallNetworkTest, NobodyWaitsForEver) {
  network_.OpenStallNetwork();
  Show(1);
  Window().PressSearch();
  // After 7 seconds without an answer the request is still open; after 10 it has been given up.
  Show(7, false);
  EXPECT_FALSE(network_.IsIdle());
  Show(3, false);
  EXPECT_TRUE(network_.IsIdle());
}

TEST_F(StallNetworkTest, BuysWhatWasSeenOrTellsWhyNot) {
  network_.OpenStallNetwork();
  Show(1);
  EXPECT_FALSE(Window().SelectRow(-1));
  ASSERT_TRUE(Window().SelectRow(2));
  const std::uint64_t gold = session_.OwnCharacter().Gold;
  EXPECT_TRUE(Window().Buy(hud::ShownOffer(*Window().Chosen())).starts_with("confirm"));
  EXPECT_EQ(session_.OwnCharacter().Gold, gold) << "he was only asked";
  EXPECT_TRUE(network_.AnswerBuy(true));
  Show(1);
  // Five pieces at 30 each. The list is fetched anew as well and is one lot shorter.
  EXPECT_EQ(session_.OwnCharacter().Gold, gold - 150);
  EXPECT_EQ(Window().Results.Count(), 2);

  // Somebody else is quicker.
  ASSERT_TRUE(Window().SelectRow(0));
  Window().Buy(hud::ShownOffer(*Window().Chosen()));
  // Isolde takes her stall out of the network while the window still lists it, so the purchase is
  // refused, no gold is taken, and the new list is empty.
  Order("!as Isolde trade");
  network_.AnswerBuy(true);
  Show(1);
  EXPECT_EQ(network_.LastRefusal(), "0x0002");
  EXPECT_EQ(session_.OwnCharacter().Gold, gold - 150);
  EXPECT_EQ(Window().Results.Count(), 0);
}

}  // namespace
}  // namespace features
