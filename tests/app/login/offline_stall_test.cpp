/*
 * Lets a player leave his stall standing in the world after he has gone, and checks what the next
 * login makes of it. The tests look at both sides: the client through its boxes and session, the
 * server through its characters and stalls. GoOffline has to come after Enter and stops with the
 * closing box still open, so that a test can confirm it or cut the line instead. TypeLogin then
 * ends at the question whether the stall should go on.
 */
#include <gtest/gtest.h>

#include "features/players/player_stall.h"
#include "login/connection/offline_stall_login.h"
#include "login/connection/reconnection.h"
#include "realm/groups/offline_stalls.h"
#include "realm/groups/stalls.h"
#include "realm/realm.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/stalls.h"
#include "support/world_road.h"

namespace tests {
namespace {

using login::StartScreen;
using enum net::SessionState;

// The keeper goes to bed, and his goods still sell.
class OfflineStallTest : public WorldRoad {
 protected:
  // Looks him up afresh on each call and counts on the server knowing him, so server_ must be
  // running.
  realm::PracticeCharacter& Aldis() { return *server_->World()->Characters.Find("Aldis"); }
  // He has a body in the world but no player behind it, which is what an offline stall looks like
  // to the server.
  bool Stands() { return Aldis().Body && !Aldis().Player; }
  hud::GameMessageBox& Question() { return app_->Get<login::OfflineStallLogin>().Question(); }

  // As far as the server's word that the stall goes on, and its box.
  void GoOffline() {
    const net::StallInfo& stall = app_->Get<features::PlayerStall>().GetStallState();
    for (const char* order : {"!stall Cheap potions", "!offer 61401 20 180", "!trade"}) Say(order);
    ASSERT_TRUE(app_->Until([&] { return stall.Operating && !stall.Slots.empty(); }));
    ASSERT_TRUE(Hud().Stall->ShowOfflineStallButton());
    Hud().Stall->AskOfflineStall();
    Hud().Questions.Confirm();
    ASSERT_TRUE(app_->Until([&] { return Hud().Questions.IsOpen(); }));
    // By the time the box is up, neither the flow nor the form may still hold the password.
    EXPECT_EQ(Flow().Password + Screens().Panel().PasswordText, "");
  }
  // Somebody else takes all of it.
  void Sell() {
    realm::Realm& world = *server_->World();
    net::SpawnRecord shown = realm::MadeUpPlayer("Isolde");
    // Puts the buyer on the spot where the keeper stands, so distance can't get in the way of the
    // stall.
    shown.Position = Aldis().Body->Walk.At(world.Now());
    realm::PracticeCharacter& isolde = world.Use<realm::StandIns>().Come(shown);
    isolde.State.Gold = 10'000;
    auto& stalls = world.Use<realm::Stalls>();
    stalls.Enter(isolde, Aldis().State.UniqueId);
    ASSERT_TRUE(app_->Until([&] {
      stalls.Buy(isolde, 0);
      // The offer was 20 pieces at 180, which makes 3,600, so 10,000 falls to 6,400. Buy is tried
      // again on every round until the gold shows that the sale went through.
      return isolde.State.Gold == 6'400;
    }));
  }
  // Unlike a common login this one stops at the question, before the characters are shown.
  void TypeLogin() {
    ASSERT_TRUE(ReachScreen(StartScreen::Login));
    LogIn("anna", "anna");
    ASSERT_TRUE(app_->Until([&] { return Question().IsOpen(); }));
    Settle();
    Settle();
  }
};

TEST_F(OfflineStallTest, TheNextLoginAsksAboutIt) {
  Begin();
  Enter();
  const std::uint64_t gold = app_->Session().OwnCharacter().Gold;
  GoOffline();
  Hud().Questions.Confirm();
  ASSERT_TRUE(app_->Until([&] { return Stands(); }));
  Sell();
  TypeLogin();
  Photograph("offline-stall", false);
  // The second answer leaves the stall alone: the client is back at the form, ready to log in, and
  // he still stands.
  Tap({"answer", 1});
  EXPECT_FALSE(Question().IsOpen());
  EXPECT_EQ(app_->Session().State(), ReadyToLogin);
  EXPECT_TRUE(Stands());

  TypeLogin();
  Tap({"answer", 0});
  // The first answer ends the stall, so his body leaves the world before the login goes on to the
  // characters.
  ASSERT_TRUE(app_->Until([&] { return !Aldis().Body; }));
  Photograph("offline-stall-ends", false);
  ASSERT_TRUE(app_->Reach(CharacterSelection));
  app_->Session().JoinGame("Aldis");
  ASSERT_TRUE(app_->Reach(InGame));
  // What Isolde paid has reached the keeper, who was not there when she bought.
  EXPECT_EQ(app_->Session().OwnCharacter().Gold, gold + 3'600);
  EXPECT_TRUE(Aldis().State.LaidOut.none());
}

TEST_F(OfflineStallTest, ALostLineDoesntEndIt) {
  Begin();
  Enter();
  GoOffline();
  // Cuts the line with the box still unanswered. The client already has the server's word, so it
  // must not take this for a lost world and reconnect.
  Aldis().Player->Cut();
  ASSERT_TRUE(app_->Until([&] { return Stands(); }));
  app_->Pass(60);
  Frames(20);
  EXPECT_FALSE(app_->Get<login::Reconnection>().IsReconnecting());
  EXPECT_TRUE(Stands());

  // The server's word may have been lost with the line: then the way back ends with the question.
  TypeLogin();
  Tap({"answer", 0});
  ASSERT_TRUE(app_->Reach(CharacterSelection));
  app_->Session().JoinGame("Aldis");
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  for (const char* order : {"!stall Cheap potions", "!offer 61401 20 180", "!trade"}) Say(order);
  ASSERT_TRUE(app_->Until([&] {
    const net::StallInfo* stall = server_->World()->Use<realm::Stalls>().Of(Aldis());
    return stall && stall->Operating;
  }));
  // Starts it on the server alone and cuts the line right after, so the client may not have heard
  // of it and tries to come back.
  server_->World()->Use<realm::OfflineStalls>().Start(Aldis());
  Aldis().Player->Cut();
  const auto& reconnection = app_->Get<login::Reconnection>();
  // Both must hold: the question is open and the reconnection has given way to it, so the two
  // don't compete for the player.
  ASSERT_TRUE(app_->Until([&] { return Question().IsOpen() && !reconnection.IsReconnecting(); }));
  EXPECT_TRUE(Stands());
}

}  // namespace
}  // namespace tests
