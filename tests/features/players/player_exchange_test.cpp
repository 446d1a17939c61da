/*
 * Runs an exchange between the player and a made-up partner on a practice realm, the player by
 * taps on the windows and the partner by calls into the realm's table. It goes in two steps on one
 * button: both confirm what lies there, then both approve. The constructor gets the exchange
 * going, so that a test finds it under way. The checks turn on timing: taps too soon after a
 * change, answers that are lost or doubled, and a refusal that belongs to something else.
 */
#include "features/players/player_exchange.h"

#include <gtest/gtest.h>

#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/items/moves_under_way.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "features/players/people_in_view.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/session/game_session.h"
#include "realm/groups/exchanges.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/things.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"
#include "world/body/model_store.h"

namespace features {
namespace {

// The windows of an exchange with somebody made up, and fingers on them.
class PlayerExchangeTest : public tests::HudScreen {
 protected:
  // The listeners come before the realm, which joins the session next; the exchange can be asked
  // for only when both are there.
  PlayerExchangeTest() {
    models_.Use(data_.Snapshot());
    own_.OnSession(session_);
    moves_.OnSession(session_);
    use_.OnSession(session_);
    bag_.OnSession(session_);
    guard_.OnSession(session_);
    exchange_.OnHud(hud_);
    exchange_.OnSession(session_);
    realm_.emplace(session_, Own);
    hud_.OwnCharacter = [this] { return own_.OwnCharacter(); };
    realm::Realm& world = realm_->Realm.World;
    net::SpawnRecord shown = realm::MadeUpPlayer("Isolde");
    shown.Position = Own.Position;
    partner_ = &world.Use<realm::StandIns>().Come(shown);
    // The slot is 20 plus the size before the push, so the two never share one: with an empty bag
    // they would get 20 and 21.
    for (const char* code : {"ITEM_CH_SWORD_01_A", "ITEM_CH_SHIELD_01_A"})
      partner_->State.Inventory.push_back(
          rules::NewItem(*world.Tables.Data().ObjectByCodeName(code),
                         static_cast<std::uint8_t>(partner_->State.Inventory.size() + 20)));
    session_.Send(net::AskExchange{partner_->State.UniqueId});
    realm_->Answer();
    // Nobody plays the partner, so the test says yes in the partner's place.
    world.Use<realm::Invitations>().AnswerLast(*partner_, true);
    Show(0.5);
  }
  // The realm answers first, then the exchange and the bag tick, and the frame comes last, so that
  // it shows what has just come in.
  void Show(double seconds) {
    for (double shown = 0; shown < seconds; shown += FrameTime) {
      realm_->Answer();
      exchange_.Tick(engine_.Time().RealTime());
      bag_.Tick(engine_.Time().RealTime());
      Frames(1);
    }
  }
  void Press(engine::GuiId control, engine::GuiId window) {
    Tap(On(control, window));
    Show(0.1);
  }
  realm::Exchanges& Table() { return realm_->Realm.World.Use<realm::Exchanges>(); }
  const net::ExchangeState& State() const { return exchange_.GetExchangeState(); }

  net::GameSession session_;
  OwnCharacterSource own_;
  world::ModelStore models_{engine_.Objects(), data_.Textures()};
  ItemUse use_{hud_, data_};
  MovesUnderWay moves_;
  ServerTime time_{engine_.Time()};
  net::GuardValueTable guard_;
  GameMessages messages_{data_, hud_};
  PeopleInView people_{data_};
  Bag bag_{{hud_, data_, own_, use_, models_, sample::GameTables::Get(), moves_, time_}};
  PlayerExchange exchange_{
      {hud_, data_, own_, sample::GameTables::Get(), guard_, messages_, people_, bag_}};
  std::optional<tests::LoneSession> realm_;
  // Points into the realm, so it is good for no longer than realm_ is.
  realm::PracticeCharacter* partner_ = nullptr;
};

TEST_F(PlayerExchangeTest, AFingerThatTapsOnDoesntAgreeToWhatHasJustChanged) {
  ASSERT_TRUE(hud_.Exchange->Open);
  ASSERT_TRUE(hud_.Inventory->Open) << "beside it";
  Show(1);
  Press({"slot", 13}, "Inventory");
  EXPECT_TRUE(session_.OwnCharacter().LaidOut[13]);
  const auto& things = partner_->State.Inventory;
  // Second from the end is the sword and last the shield, as the constructor put them in.
  Table().LayOut(*partner_, things[things.size() - 2].Slot);
  partner_->State.Gold = 100'000;
  Table().OfferGold(*partner_, 100'000);
  Show(1.2);
  Photograph("exchange");
  // Looked up once and kept: a finger that taps on stays where it is, whatever the button there
  // has come to mean.
  const engine::Vec2 button = On("step", "Exchange");
  // The offer gets worse under his finger: the shield for the sword and 10,000 gold for 100,000,
  // confirmed by the partner at once.
  Table().TakeBack(*partner_, 0);
  Table().LayOut(*partner_, things.back().Slot);
  Table().OfferGold(*partner_, 10'000);
  Table().Confirm(*partner_);
  Show(0.1);
  Photograph("exchange-changed");
  // A round counts as 0.3 seconds, the tap and the 0.2 shown after it, so the taps follow each
  // other without a real rest.
  const auto tapOn = [&](double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.3) {
      Tap(button);
      Show(0.2);
    }
  };
  tapOn(0.6);
  EXPECT_FALSE(State().OwnConfirmed);
  Show(1);
  // After a second of rest the taps confirm. The ones that follow must not approve as well,
  // although the partner has confirmed already and the same button now stands for approving.
  tapOn(0.9);
  EXPECT_TRUE(State().OwnConfirmed);
  EXPECT_FALSE(State().Approved) << "the button means something else now";
  Show(1);
  Tap(button);
  Show(0.1);
  EXPECT_TRUE(State().Approved);

  // Both have confirmed: the cross asks first.
  Press("close", "Exchange");
  EXPECT_TRUE(State().Active);
  ASSERT_TRUE(hud_.Questions.BoxShown());
  hud_.Questions.ConfirmBox();
  Show(0.2);
  EXPECT_FALSE(hud_.Exchange->Open);
  EXPECT_TRUE(session_.OwnCharacter().LaidOut.none());
  // Calling it off has to free his own things and reach the partner's side too.
  EXPECT_FALSE(partner_->State.Exchange->Active);
}

TEST_F(PlayerExchangeTest, AnswersMayBeMissingOrComeTwice) {
  // An order given as chat makes the realm leave the next confirmation unanswered.
  session_.Send(net::SendChat{net::ChatKind::All, "", "!next ConfirmExchange never", {}});
  Show(1);
  Press("step", "Exchange");
  EXPECT_FALSE(State().OwnConfirmed);
  // The wait for the lost answer has to end within this time, or the second press would do
  // nothing.
  Show(3);
  Press("step", "Exchange");
  EXPECT_TRUE(State().OwnConfirmed) << "he may say it again";
  Table().Confirm(*partner_);
  session_.Send(net::SendChat{net::ChatKind::All, "", "!next ApproveExchange twice", {}});
  Show(1.2);
  Table().Approve(*partner_);
  // Neither side has offered gold, so the approval that is answered twice must leave the sum alone
  // and not open anything again.
  const std::uint64_t gold = session_.OwnCharacter().Gold;
  Press("step", "Exchange");
  EXPECT_FALSE(State().Active);
  EXPECT_FALSE(hud_.Exchange->Open);
  EXPECT_EQ(session_.OwnCharacter().Gold, gold);
}

TEST_F(PlayerExchangeTest, AnotherRefusalDoesntEndTheWaitForTheApproval) {
  Show(1);
  Press("step", "Exchange");
  Table().Confirm(*partner_);
  session_.Send(net::SendChat{net::ChatKind::All, "", "!next ApproveExchange never", {}});
  Show(1.2);
  Press("step", "Exchange");
  ASSERT_TRUE(State().Pending);
  // A move from a slot where nothing lies is refused. That refusal must not be taken for the
  // answer to the approval, which is still awaited.
  constexpr std::uint8_t Empty = 100;
  session_.Send(net::ItemMove{.Source = Empty, .Target = 14});
  Show(0.1);
  EXPECT_TRUE(State().Pending);
}

TEST_F(PlayerExchangeTest, NoOtherWindowTakesThingsMeanwhile) {
  // Draws nothing; it is there to be opened and to see whether the exchange shuts it.
  struct CardBox : hud::HudWindow {
    using HudWindow::HudWindow;
    engine::Rect Draw(engine::Gui&, const hud::HudScreen&) override { return {}; }
    void Sample(std::string_view) override {}
  } box("MagicPop", hud_);
  hud_.Windows.Bind(box);
  box.Open = true;
  Frames(1);
  EXPECT_FALSE(box.Open);
  // With the exchange over the same window stays open, which shows that it was the exchange that
  // closed it.
  Table().CallOff(*partner_);
  Show(0.2);
  box.Open = true;
  Frames(1);
  EXPECT_TRUE(box.Open);
  // The box is a local and goes before hud_, which must not keep hold of it.
  hud_.Windows.Unbind(box);
}

}  // namespace
}  // namespace features
