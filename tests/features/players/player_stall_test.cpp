/*
 * Runs stalls on a practice realm, the player's own and that of the made-up Isolde, through the
 * stall's window, the questions, the amount box and the bag. Orders drive Isolde, taps and calls
 * to the window drive the player, and Show lets realm and game go on until requests are answered.
 * Many checks turn on what changes between asking and confirming: a price, the goods, the awning
 * or the stall itself. A test may alter Own first, but has to call Begin before it uses the realm.
 */
#include "features/players/player_stall.h"

#include <gmock/gmock.h>

#include "engine/input/keys.h"
#include "features/chat/chat.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/items/moves_under_way.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "features/players/people_in_view.h"
#include "features/trade/silk_prices.h"
#include "features/trade/stall_network.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/outward_changes.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"
#include "realm/groups/stalls.h"
#include "realm/trade/silk.h"
#include "rules/stalls.h"
#include "rules/things.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"
#include "world/body/model_store.h"

namespace features {
namespace {

// The number of the awning in the item tables; the sign of a stall carries the same number as its
// decoration.
constexpr std::uint32_t Awning = 3847;

// The stall's window, his own or somebody's who was made up, and fingers on it.
class PlayerStallTest : public tests::HudScreen {
 protected:
  // The listeners are hooked up here, before Begin lets the realm join the session. The guard's
  // values are left out, as one test alone wants them and hooks them up itself.
  PlayerStallTest() {
    models_.Use(data_.Snapshot());
    own_.OnSession(session_);
    moves_.OnSession(session_);
    use_.OnSession(session_);
    bag_.OnSession(session_);
    talks_.OnSession(session_);
    silk_.OnSession(session_);
    network_.OnSession(session_);
    stall_.OnSession(session_);
    hud_.OwnCharacter = [this] { return own_.OwnCharacter(); };
  }
  // Apart from the constructor, so that a test can put things into his bag first: the realm is
  // handed Own here.
  void Begin() {
    realm_.emplace(session_, Own);
    Order("!person Isolde 33 yes");
  }
  // Gives the order in the player's name, stops if the realm doesn't obey it, and lets a moment
  // pass so that the windows hear what came of it.
  void Order(const std::string& order) {
    ASSERT_TRUE(realm_->Realm.World.Obeys(*realm_->Realm.Player(), order));
    Show(0.1);
  }
  // The realm goes on by 50 milliseconds before the bag and the stall look, so that the frame
  // shows what it has sent.
  void Show(double seconds) {
    for (double shown = 0; shown < seconds; shown += FrameTime) {
      realm_->Pass(std::chrono::milliseconds(50));
      bag_.Tick(engine_.Time().RealTime());
      stall_.Check();
      Frames(1);
    }
  }
  void Press(engine::GuiId control, engine::GuiId window) {
    Tap(On(control, window));
    Show(0.1);
  }
  // As if he had typed it in the open question.
  void Answer(const std::string& text) {
    // What is shown is copied, so filling in the copy changes nothing by itself: the question is
    // closed, asked anew with the text in it and then confirmed. It needs at least one field, the
    // first of which takes the text.
    ASSERT_TRUE(hud_.Questions.IsOpen());
    auto question = hud_.Questions.Shown();
    question.Fields.front().Text = text;
    hud_.Questions.Close();
    hud_.Questions.Ask(std::move(question));
    hud_.Questions.Confirm();
    Show(0.1);
  }
  // The price is for one piece: 180 and 20 ask 3,600 for the lot.
  void Price(std::int64_t price, std::int64_t count) {
    ASSERT_TRUE(hud_.StoreBox->Open);
    hud_.StoreBox->FillAmounts(price, count);
    hud_.StoreBox->ConfirmAmount();
    Show(0.1);
  }
  realm::PracticeCharacter& Isolde() { return *realm_->Realm.World.Characters.Find("Isolde"); }
  // Offers 20 pieces at 180 each, opens the stall for trade and goes there. The three seconds let
  // the time pass in which nothing can be bought yet because the goods have only just been seen.
  void VisitIsolde() {
    Order("!as Isolde stall Cheap potions");
    Order("!as Isolde offer 61401 20 180");
    Order("!as Isolde trade");
    stall_.EnterStall(Isolde().State.UniqueId);
    Show(3);
    ASSERT_TRUE(hud_.Stall->Open);
  }
  const net::StallInfo& State() const { return stall_.GetStallState(); }
  std::uint64_t Gold() const { return session_.OwnCharacter().Gold; }

  net::GameSession session_;
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  OwnCharacterSource own_;
  world::ModelStore models_{engine_.Objects(), data_.Textures()};
  ItemUse use_{hud_, data_};
  MovesUnderWay moves_;
  ServerTime time_{engine_.Time()};
  net::GuardValueTable guard_;
  GameMessages messages_{data_, hud_};
  PeopleInView people_{data_};
  Chat talks_{hud_, messages_, options_, engine_.Time(), folder_.Path()};
  Bag bag_{{hud_, data_, own_, use_, models_, sample::GameTables::Get(), moves_, time_}};
  SilkPrices silk_{messages_};
  StallNetwork network_{{hud_, data_, sample::GameTables::Get(), messages_, talks_, silk_}};
  PlayerStall stall_{{hud_, data_, own_, sample::GameTables::Get(), guard_, messages_, talks_,
                      people_, bag_, use_, network_, silk_}};
  // Empty until Begin, so Order and Show must not be called before it. Declared last, it is
  // destroyed first, while the session it was given still exists.
  std::optional<tests::LoneSession> realm_;
};

TEST_F(PlayerStallTest, SilkIsPaidAtThePriceThatWasSeen) {
  Begin();
  Order("!as Isolde stall Cheap potions");
  Order("!as Isolde offer 61401 20 180");
  auto& stalls = realm_->Realm.World.Use<realm::Stalls>();
  auto& silk = realm_->Realm.World.Use<realm::Silk>();
  // Three silk for a piece, so the 20 pieces cost the 60 that the question names.
  stalls.AskSilk(Isolde(), 0, 3);
  Order("!as Isolde trade");
  stall_.EnterStall(Isolde().State.UniqueId);
  Show(3);
  realm::PracticeCharacter& own = *realm_->Realm.Player()->Character;
  const std::uint32_t before = silk.Of(own);
  // Tells whether the question about silk came up; goods for gold open the amount box instead.
  const auto buy = [this] {
    hud_.Stall->BuyStallSlot(0);
    return hud_.Questions.IsOpen();
  };
  ASSERT_TRUE(buy());
  EXPECT_THAT(hud_.Questions.Shown().Note, testing::HasSubstr("60 Silk"));
  // She changes her mind while he reads that.
  Order("!as Isolde trade");
  // The order before this stops the trade and the one after it starts it again; the price changes
  // in between.
  stalls.AskSilk(Isolde(), 0, 4);
  Order("!as Isolde trade");
  // The question named 60. If it stayed, he could agree to that and pay the new price.
  EXPECT_FALSE(hud_.Questions.IsOpen());
  Show(3);
  EXPECT_EQ(silk.Of(own), before);
  ASSERT_TRUE(buy());
  hud_.Questions.Confirm();
  Show(0.2);
  // Four silk now for each of the 20 pieces.
  EXPECT_EQ(silk.Of(own), before - 80);
  EXPECT_FALSE(State().Find(0));
}

TEST_F(PlayerStallTest, WhatCostSilkBeforeIsBoughtForGold) {
  Begin();
  Order("!as Isolde stall Cheap potions");
  Order("!as Isolde offer 61401 20 180");
  auto& stalls = realm_->Realm.World.Use<realm::Stalls>();
  stalls.AskSilk(Isolde(), 0, 3);
  Order("!as Isolde trade");
  stall_.EnterStall(Isolde().State.UniqueId);
  Show(3);
  Order("!as Isolde trade");
  // Puts the same goods up for gold, 9 for a piece. The silk price must not cling to the place, or
  // he would be asked about silk again.
  stalls.Update(Isolde(),
                {.What = net::StallChange::Goods, .Slot = 0, .Count = 20, .Price = 9, .Text = {}});
  Order("!as Isolde trade");
  Show(3);
  const std::uint64_t gold = Gold();
  hud_.Stall->BuyStallSlot(0);
  EXPECT_FALSE(hud_.Questions.IsOpen()) << "about silk";
  ASSERT_TRUE(hud_.StoreBox->Open);
  // The box starts out with the whole lot, so confirming it as it stands buys 20 pieces for 180.
  hud_.StoreBox->ConfirmAmount();
  Show(0.2);
  EXPECT_EQ(Gold(), gold - 180);
}

TEST_F(PlayerStallTest, AStallIsNamedFilledAndSellsWhatLiesThere) {
  Begin();
  hud_.Stall->StallOpen();
  // Blanks count as no name, so the title and the greeting are made from his own name.
  Answer("  ");
  EXPECT_EQ(State().Title, "Aldis's stall");
  EXPECT_EQ(State().Greeting, "Welcome to Aldis's stall.");
  ASSERT_TRUE(hud_.Stall->Open && hud_.Inventory->Open);
  Show(0.5);
  // Pulling a thing onto a place puts it in that very place, while the tap on slot 14 further down
  // leaves the choice to the stall.
  const engine::Vec2 to = On({"slot", 4}, "Stall");
  Pull(On({"slot", 13}, "Inventory"), to);
  LetGo(to);
  Price(180, 20);
  ASSERT_TRUE(State().Find(4));
  EXPECT_TRUE(session_.OwnCharacter().LaidOut[13]);
  Press({"slot", 14}, "Inventory");
  Price(500, 1);
  ASSERT_TRUE(State().Find(0)) << "a tap takes the first place that is free";
  // A tap on his own goods opens the box to change them, filled with the count that is offered
  // now.
  Press({"slot", 4}, "Stall");
  EXPECT_EQ(hud_.StoreBox->Value(), 20);
  // Ten pieces at 200 make the 2,000 that he gets for the lot below.
  hud_.StoreBox->FillAmounts(200, 10);
  Script().Tap(Now(), engine::Key::Return);
  Show(0.2);
  EXPECT_FALSE(hud_.StoreBox->Open) << "the line below it has taken the key";
  EXPECT_EQ(State().Find(4)->Price, 200u);
  Photograph("stall-own");

  Press("trade", "Stall");
  // She needs gold of her own, and the lot costs 2,000.
  Isolde().State.Gold = 10'000;
  Order("!as Isolde visit Aldis");
  EXPECT_EQ(State().Visitors.size(), 1u);
  Show(2.5);
  const std::uint64_t before = Gold();
  const std::size_t lines = hud_.Stall->CountLines();
  Order("!as Isolde buy 4");
  EXPECT_EQ(Gold(), before + 2'000);
  EXPECT_EQ(hud_.Stall->CountLines(), lines + 1) << "he reads who bought what";
  // What is sold no longer counts as laid out, so the mark on its slot has to go.
  EXPECT_FALSE(session_.OwnCharacter().LaidOut[13]);
  hud_.Stall->SendStallChat("Come again!");
  Show(0.2);
  EXPECT_EQ(hud_.Stall->CountLines(), lines + 2) << "his own word stands there once";

  Press("close", "Stall");
  EXPECT_FALSE(hud_.Stall->Open || State().Open);
  EXPECT_TRUE(session_.OwnCharacter().LaidOut.none());
}

TEST_F(PlayerStallTest, HasteDoesntPutTwoThingsInOnePlace) {
  Begin();
  hud_.Stall->StallOpen();
  Answer("Potions");
  for (const int slot : {13, 14}) {  // the second before the first is answered for
    // Both are meant for place 4, and no time passes in between, so the second goes out while the
    // first is still unanswered. Neither may push the other out: two places have to be filled in
    // the end.
    hud_.Stall->RegisterStallItem(*net::ItemIn(session_.OwnCharacter().Inventory, slot), 4);
    hud_.StoreBox->FillAmounts(180, 1);
    hud_.StoreBox->ConfirmAmount();
  }
  Show(0.2);
  EXPECT_EQ(State().Slots.size(), 2u);
}

TEST_F(PlayerStallTest, APriceIsForTheThingThatItWasTypedFor) {
  guard_.OnSession(session_);
  Begin();
  session_.Raise(net::GuardValue{});  // so that silk buys things here
  hud_.Stall->StallOpen();
  Answer("Potions");
  const auto lays = [this](int slot, int place) {
    hud_.Stall->RegisterStallItem(*net::ItemIn(session_.OwnCharacter().Inventory, slot), place);
  };
  lays(13, 0);
  ASSERT_TRUE(hud_.StoreBox->Open);
  // Changes the thing in slot 13 while the box may be open, naming the bag as the part of him that
  // changes.
  const auto improve = [this](std::uint8_t to) {
    net::ItemIn(session_.ChangeOwn({net::OwnPart::Bag}).Inventory, 13)->PlusLevel = to;
  };
  improve(7);
  // The box is still open, as Price insists, yet confirming it lays nothing out: the slot is the
  // same, but the thing in it isn't.
  Price(180, 1);
  EXPECT_TRUE(State().Slots.empty()) << "a better one lies there now";
  // With the level back at 0 the same steps have to work, so it was the change that stood in the
  // way.
  improve(0);

  lays(13, 0);
  Price(180, 1);
  ASSERT_TRUE(State().Find(0));
  // Changes the price at place 0; the third argument says that the amount is in silk.
  const auto inSilk = [this](std::int64_t price) {
    hud_.Stall->EditStallEntry(0);
    hud_.StoreBox->FillAmounts(price, 1, true);
    hud_.StoreBox->ConfirmAmount();
    Show(0.2);
  };
  // The realm refuses the next change with this number, so 180 has to stay and 7 must not be
  // shown.
  Order("!next UpdateStall refuse 15401");
  inSilk(7);
  EXPECT_EQ(State().Find(0)->Price, 180u) << "what was refused changes nothing";
  // 2 to the power of 40 is 1,099,511,627,776. It is cut to the largest signed 32-bit number;
  // squeezed into 32 bits without that, it would become 0.
  inSilk(std::int64_t{1} << 40);
  EXPECT_EQ(State().Find(0)->MallPrice, 2'147'483'647u) << "the box takes no more";
}

TEST_F(PlayerStallTest, GoodsThatComeBackAreThereOnce) {
  Begin();
  hud_.Stall->StallOpen();
  Answer("Potions");
  hud_.Stall->RegisterStallItem(*net::ItemIn(session_.OwnCharacter().Inventory, 13), 2);
  Price(180, 20);
  ASSERT_TRUE(State().Find(2));
  // Things laid out stay in the inventory and are merely marked, so their number is the same
  // before and after.
  const auto things = session_.OwnCharacter().Inventory.size();
  // Nothing lies at 12 and 3, which must be passed over; 2 is his lot. None of the three may add a
  // thing to the bag.
  for (const std::uint8_t place : {12, 3, 2}) session_.Raise(net::StallGoodsBack{place});
  EXPECT_TRUE(State().Slots.empty());
  EXPECT_TRUE(session_.OwnCharacter().LaidOut.none());
  EXPECT_EQ(session_.OwnCharacter().Inventory.size(), things);
}

TEST_F(PlayerStallTest, WhatNoListHasCantBeSold) {
  // The same kind as a letter of a quest, which the tables would let him sell.
  const auto& tables = sample::GameTables::Get();
  const auto* wool = tables.Data().ObjectByCodeName("ITEM_QSP_ALL_POTION_1_01");
  // Slot 13 is emptied first, so that two things don't share it, and all this comes before Begin,
  // which hands Own to the realm.
  std::erase_if(Own.Inventory, [](const auto& item) { return item.Slot == 13; });
  Own.Inventory.push_back(rules::NewItem(*wool, 13, 5));
  Begin();
  hud_.Stall->StallOpen();
  Answer("Wool");
  hud_.Stall->RegisterStallItem(Own.Inventory.back(), 0);
  // The box does open for it, as Price checks; what must not follow is an entry in the stall.
  Price(10, 5);
  EXPECT_TRUE(State().Slots.empty());
}

TEST_F(PlayerStallTest, TheBuyersBoxGoesWithWhatItAskedAbout) {
  Begin();
  VisitIsolde();
  const std::uint64_t gold = Gold();
  Press({"slot", 0}, "Stall");
  ASSERT_TRUE(hud_.StoreBox->Open);
  Photograph("stall-visit");
  // Her order to trade works as a switch: this one stops the trade and the next one starts it
  // again.
  Order("!as Isolde trade");
  EXPECT_FALSE(hud_.StoreBox->Open) << "it may cost something else in a moment";
  Order("!as Isolde trade");
  Press({"slot", 0}, "Stall");
  // Confirmed right after the trade has started again, so nothing may be bought. The same steps go
  // through further down, once 2.5 seconds have passed.
  hud_.StoreBox->ConfirmAmount();
  Show(0.2);
  EXPECT_EQ(Gold(), gold) << "nobody has seen that price yet";

  // A question of somebody else's stays.
  hud_.StoreBox->AskCount({.Name = "Wool"}, 5, {});
  Order("!as Isolde trade");
  EXPECT_TRUE(hud_.StoreBox->Open);
  hud_.StoreBox->Close();
  Order("!as Isolde trade");
  Show(2.5);
  Press({"slot", 0}, "Stall");
  hud_.StoreBox->ConfirmAmount();
  Show(0.2);
  // All 20 pieces at 180 each.
  EXPECT_EQ(Gold(), gold - 3'600);

  Order("!as Isolde offer 61401 5 180");
  Press({"slot", 0}, "Stall");
  ASSERT_TRUE(hud_.StoreBox->Open);
  // Without a name the order takes her stall down, and the box that asks about its goods has to go
  // with the window.
  Order("!as Isolde stall");
  EXPECT_FALSE(hud_.Stall->Open || hud_.StoreBox->Open || State().Open);
}

TEST_F(PlayerStallTest, AnAwningIsAskedAboutAndWornOnce) {
  const auto* awning = sample::GameTables::Get().Items().Find(Awning);
  std::erase_if(Own.Inventory, [](const auto& item) { return item.Slot == 20; });
  Own.Inventory.push_back(rules::NewItem(*awning, 20, 1));
  Begin();
  std::vector<std::uint32_t> looks;
  // Notes the decoration of signs that bear a title; an empty title tells that a stall has closed.
  const auto hears = session_.On<net::StallSign>([&looks](const net::StallSign& sign) {
    if (!sign.Title.empty()) looks.push_back(sign.Decoration);
  });
  for (const bool wants : {true, false}) {
    Show(1);
    hud_.Stall->StallOpen();
    // The question about the awning has no fields, while the one for the name has the field that
    // Answer fills in. It comes in the second round too, so the awning is still in his bag.
    ASSERT_TRUE(hud_.Questions.IsOpen() && hud_.Questions.Shown().Fields.empty());
    // Both ways lead on to the name: confirming takes the awning, closing goes without it.
    wants ? hud_.Questions.Confirm() : hud_.Questions.Close();
    Answer("Striped");
    Press("close", "Stall");
  }
  // He lets the name be, and then wants the plain one.
  hud_.Stall->StallOpen();
  // He agrees to the awning but drops the name, so no stall opens and no sign is heard. That yes
  // must not carry over to the next try, which has to end with decoration 0.
  hud_.Questions.Confirm();
  hud_.Questions.Close();
  hud_.Stall->StallOpen();
  hud_.Questions.Close();
  Answer("Plain");
  EXPECT_THAT(looks, testing::ElementsAre(Awning, 0, 0));
}

TEST_F(PlayerStallTest, ARefusedSleepIsToldInWords) {
  Begin();
  use_.Busy = [] { return true; };
  hud_.Stall->StallOpen();
  EXPECT_FALSE(hud_.Questions.IsOpen()) << "he reads a scroll";
  use_.Busy = [] { return false; };
  hud_.Stall->StallOpen();
  Answer("Potions");
  EXPECT_FALSE(hud_.Stall->ShowOfflineStallButton()) << "nobody logs in here";
  // Closes the box once it has been read, so that the next call can't find an old text.
  const auto ask = [this] {
    hud_.Stall->AskOfflineStall();
    const std::string said = hud_.Questions.BoxText();
    hud_.Questions.Close();
    return said;
  };
  EXPECT_EQ(ask(), "Open your stall first.");
  constexpr const char* NothingToSell = "There is nothing to sell in your stall.";
  Press("trade", "Stall");
  EXPECT_EQ(hud_.Questions.BoxText(), NothingToSell);
  hud_.Questions.Close();
  EXPECT_FALSE(State().Operating);
  // A stall without goods doesn't start to trade when he presses the button, so the event brings
  // about one that trades with nothing in it.
  session_.Raise(
      net::StallUpdated{.Result = {}, .Slots = {}, .Operating = true, .Text = {}});  // all was sold
  EXPECT_EQ(ask(), NothingToSell);

  std::map<std::string, int> reasons;
  // Nine codes have a text of their own and two share one, which makes 10 texts for 11 codes.
  for (std::uint8_t code = 1; code <= 11; ++code) {
    session_.Raise(net::OfflineStallAnswer{net::OfflineStallAnswer::Outcome{code}});
    ++reasons[hud_.Questions.BoxText()];
    hud_.Questions.Close();
  }
  // Counted before the lookup below, which would itself add a missing text to the map.
  EXPECT_EQ(reasons.size(), 10u) << "3 and 11 have none of their own";
  EXPECT_EQ(reasons["The offline stall could not be started. Try again later."], 2);
  EXPECT_FALSE(reasons.contains(""));
}

TEST_F(PlayerStallTest, NoTraceStaysBehind) {
  Begin();
  VisitIsolde();
  Press({"slot", 0}, "Stall");
  // The box about her goods is still open here, so it has to be shut along with the window, and
  // the state forgotten.
  stall_.OnLeaveWorld();
  stall_.OnOtherCharacter();
  EXPECT_FALSE(hud_.Stall->Open || hud_.StoreBox->Open || State().Open);
  EXPECT_TRUE(session_.OwnCharacter().LaidOut.none());
}

TEST_F(PlayerStallTest, TheSignTellsWhoeverNeverHeardTheAnswer) {
  Begin();
  // The order opens the stall in the realm, without a request from his window.
  Order("!stall Fresh bread");
  const auto& stalls = realm_->Realm.World.Use<realm::Stalls>();
  const realm::PracticeCharacter& own = *realm_->Realm.Player()->Character;
  ASSERT_TRUE(stalls.Of(own));
  // Wipes what his side knows, while the realm keeps the stall.
  stall_.OnLeaveWorld();  // he knows of none
  ASSERT_FALSE(State().Open);
  // The sign bears his own number, so the stall is taken up as his again, title and all, and
  // closing it afterwards reaches the realm.
  session_.Raise(net::StallSign{own.State.UniqueId, "Fresh bread", 0});
  EXPECT_TRUE(State().Own && hud_.Stall->Open);
  EXPECT_EQ(State().Title, "Fresh bread");
  hud_.Stall->CloseOrLeaveStall();
  Show(0.1);
  EXPECT_FALSE(stalls.Of(own) || State().Open);
  // Nor that it has closed.
  session_.Raise(net::StallOpened{});
  ASSERT_TRUE(State().Own);
  session_.Raise(net::StallSign{own.State.UniqueId, "", 0});
  EXPECT_FALSE(State().Open);
}

}  // namespace
}  // namespace features
