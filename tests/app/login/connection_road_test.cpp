/*
 * Drives the whole client against a practice server through the moments when something stands
 * between the player and the world: a lost line, a pin, a choice of region, a version check, a
 * needed update. Begin comes before the first use of app_. After it the tests tap and type as a
 * player would, then run the client until a state or a condition is reached. Destroying server_ is
 * how the line is lost, and StartServer brings a server back for the client to find.
 */
#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "features/slots/quick_slots.h"
#include "login/connection/connection_screens.h"
#include "login/connection/gateway_regions.h"
#include "login/connection/passcode_flow.h"
#include "login/connection/reconnection.h"
#include "login/connection/start_check.h"
#include "net/records/chat.h"
#include "net/records/quick_slots.h"
#include "support/login_road.h"

namespace tests {
namespace {

using login::StartScreen;
using testing::Contains;
using testing::HasSubstr;
using enum net::SessionState;

// What the keepers of the connection show, and what a player does with it.
class ConnectionRoad : public LoginRoad {
 protected:
  ConnectionRoad() : LoginRoad(true) {}

  login::ConnectionScreens& Keepers() {
    return *app_->App().Owner().Find<login::ConnectionScreens>();
  }
  // Looks up where the control can be hit at this moment, so a test fails here when another window
  // lies over it. Fresh windows need a frame or two first, which is why Frames(2) often stands
  // before the first tap.
  void TapKeeper(engine::GuiId control) {
    const auto point = app_->Engine().Interface().PointOn(Keepers(), control);
    ASSERT_TRUE(point) << "the control is covered or not shown";
    TapAt(*point);
  }
  // The position in the string is the number of the key: '4' taps key 3, '0' key 10 and 'x' key
  // 11. A character that is not in the string would ask for a key that doesn't exist.
  void TypeOnPad(std::string_view digits) {
    constexpr std::string_view keys = "123456789c0x";
    for (const char digit : digits) TapKeeper({"pin key", keys.find(digit)});
  }
  void Look(const std::string& name) {
    Frames(2);
    SavePicture("connection-" + name, app_->Engine().Screen().Read());
  }
  // Stops once the join is sent and doesn't wait for InGame, because a server with a pin asks for
  // it in between. A failed ASSERT leaves this helper but not the test that called it, so callers
  // go on to check a state of their own.
  void EnterWorld() {
    ASSERT_TRUE(ReachScreen(StartScreen::Login));
    LogIn("anna", "anna");
    ASSERT_TRUE(app_->Reach(CharacterSelection));
    app_->Session().JoinGame("Aldis");
  }
};

TEST_F(ConnectionRoad, ALostWorldComesBack) {
  Begin();
  EnterWorld();
  ASSERT_TRUE(app_->Reach(InGame));
  // The server never hears of this one: it is told some seconds later.
  const std::uint32_t strike = app_->Session().OwnCharacter().Skills.front();
  app_->Get<features::QuickSlots>().PutIntoQuickSlot(20, 0x49, strike);
  // Another region, chosen while the login still ran, is for the next one.
  app_->Get<login::ServerAddress>().StoreRegion("127.0.0.1", 1);
  // Destroying the server cuts the line from the far side, with no logout by the client.
  server_.reset();
  const auto& reconnection = app_->Get<login::Reconnection>();
  // The new server starts after the first try has begun, so the picture shows the client still
  // without one.
  ASSERT_TRUE(app_->Until([&] { return reconnection.Tries() == 1; }));
  Look("reconnect");
  StartServer();
  ASSERT_TRUE(app_->Reach(InGame));
  // The new server was never told of slot 20, so the value has to come through the reconnection
  // from the client's side.
  EXPECT_EQ(net::RecordOf(app_->Session().OwnCharacter().QuickSlots, 20).Value, strike);

  server_.reset();
  ASSERT_TRUE(app_->Until([&] { return reconnection.IsReconnecting(); }));
  Frames(2);
  TapKeeper({"answer", 0});
  EXPECT_FALSE(reconnection.IsReconnecting());
  // Joining both texts checks in one line that neither the flow nor the form still holds the
  // password once the player has given up.
  EXPECT_EQ(Flow().Password + Screens().Panel().PasswordText, "");
  Look("given-up");
}

TEST_F(ConnectionRoad, InThePocketALostWorldComesBackToo) {
  Begin();
  engine::ScriptedPhone& phone = app_->Engine().PhoneScript();
  phone.Answers.Identity.OnPhone = true;
  EnterWorld();
  const auto& entry = app_->Get<app::WorldEntry>();
  const auto service = [&] { return phone.Requests().Service.has_value(); };
  ASSERT_TRUE(app_->Until([&] { return entry.WorldOpen() && service(); }));
  phone.Pause(true);
  Frames(1);
  app_->LongestFrame = 10;  // its steps are seldom
  const engine::Stopwatch away;
  // The phone's clock goes on from where the last frame left it: with left at 50 and 3 seconds
  // away, Step gets 53. Starting again from zero would turn the time back for the client.
  const double left = app_->Engine().Time().RealTime();
  // No frame is drawn: the phone's timer is all that runs.
  const auto reach = [&](const std::function<bool()>& come) {
    return tests::Until(come, [&] { phone.Step(left + away.Seconds()); });
  };
  server_.reset();
  const auto& reconnection = app_->Get<login::Reconnection>();
  ASSERT_TRUE(reach([&] { return reconnection.IsReconnecting(); }));
  StartServer();
  ASSERT_TRUE(reach([&] { return !reconnection.IsReconnecting(); }));
  ASSERT_TRUE(reach([&] { return app_->Session().State() == InGame && entry.WorldOpen(); }));
  EXPECT_TRUE(service());

  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "!go 6140 960", {}});
  // The new region is awaited first. The state is still InGame with the world open just after the
  // order is sent, so the next wait alone could pass before the move has begun.
  ASSERT_TRUE(reach([&] { return app_->Session().OwnCharacter().Position.Region == 0x61A6; }));
  ASSERT_TRUE(reach([&] { return app_->Session().State() == InGame && entry.WorldOpen(); }));
  EXPECT_TRUE(service());
}

TEST_F(ConnectionRoad, ThePinIsCreatedEnteredAndChangedOnThePad) {
  sample::Scenario scenario;
  // The server first has no pin and wants one made. The later logins in this test go to the same
  // server, which by then knows 4711.
  scenario.Pin = "new";
  scenario.PinAtJoin = true;
  Begin({}, SampleGame(), scenario);
  auto& passcode = app_->Get<login::PasscodeFlow>();
  const auto asked = [&] { return passcode.IsAsked(); };
  EnterWorld();
  ASSERT_TRUE(app_->Until(asked));
  Frames(2);
  TypeOnPad("4711");
  TapKeeper({"pin field", 1});
  TypeOnPad("47");
  Look("pin-create");
  // The second field now holds 4712 against 4711 in the first. After the refusal "x1" takes off
  // the 2 and adds a 1, so the two agree without typing the whole pin again.
  TypeOnPad("12");
  TapKeeper("pin submit");
  EXPECT_THAT(passcode.Pad.Message().Text, HasSubstr("not the same"));
  TypeOnPad("x1");
  TapKeeper("pin submit");
  ASSERT_TRUE(app_->Reach(InGame));

  Flow().Close();
  Frames(2);
  EnterWorld();
  ASSERT_TRUE(app_->Until(asked));
  Frames(2);
  // This one goes through the keyboard and Return, so both ways of entering a pin are covered. The
  // wrong pin must bring a message and leave the pad open for the next try.
  Type("0000");
  Press(engine::Key::Return);
  ASSERT_TRUE(app_->Until([&] { return !passcode.Pad.Message().Text.empty(); }));
  Look("pin-enter");
  TypeOnPad("4711");
  TapKeeper("pin submit");
  ASSERT_TRUE(app_->Reach(InGame));

  passcode.OpenPasscodeChange();
  Frames(2);
  for (const char* pin : {"4711", "123456", "123456"}) {
    TypeOnPad(pin);
    // The three fields take the old pin, the new one and the new one again. Tab moves on from
    // fields 0 and 1; after the last there is nowhere further to go.
    if (passcode.Change.Active < 2) Press(engine::Key::Tab);
  }
  TapKeeper("pin check");
  Look("pin-change");
  TapKeeper("pin submit");
  EXPECT_TRUE(app_->Until([&] { return !passcode.Change.IsOpen(); }));
}

TEST_F(ConnectionRoad, ARegionIsChosenFromTheList) {
  sample::Scenario scenario;
  // Port 0 lets the system pick a free one, which is read back below. This second server can so
  // run beside the fixture's own.
  scenario.Port = 0;
  const sample::PracticeServer far(scenario);
  const std::string port = std::to_string(far.Port());
  Begin({"-startcheck", "-fakeregions",
         "Harbour@127.0.0.1:" + port + ";Highlands@127.0.0.1:1;The far islands@127.0.0.1:2",
         "-fakeregionping", "31,x,240"});
  auto& check = app_->Get<login::StartCheck>();
  ASSERT_TRUE(app_->Until([&] { return check.IsDone(); }));
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  Frames(5);
  EXPECT_EQ(app_->Session().State(), ReadyToLogin);
  TapKeeper("region");
  Look("regions");
  TapKeeper({"region row", 0});
  Frames(2);
  Look("region-chosen");
  // The client was ReadyToLogin before the choice too, so this state alone proves little. The port
  // below shows that it is the chosen server that answers.
  ASSERT_TRUE(app_->Reach(ReadyToLogin));
  EXPECT_EQ(app_->Session().GatewayHost(), "127.0.0.1");
  EXPECT_EQ(app_->Get<login::ServerAddress>().ServerPort, port);
  EXPECT_THAT(app_->Log(), Contains("[Region] chosen: Harbour 127.0.0.1:" + port));
}

TEST_F(ConnectionRoad, TheFormWaitsForTheVersionCheck) {
  sample::Scenario scenario;
  scenario.Drop = {0xA101};  // the list of servers, which ends the check
  Begin({"-startcheck"}, SampleGame(), scenario);
  const auto& check = app_->Get<login::StartCheck>();
  ASSERT_TRUE(app_->Until([&] { return check.IsChecking(); }));
  Look("checking");
  // No point is found for the button while the check covers the form.
  EXPECT_FALSE(app_->Engine().Interface().PointOn(Screens(), "connect"));
  Press(engine::Key::Escape);
  EXPECT_FALSE(Screens().ExitBox().IsOpen()) << "it hears no keys either";
}

TEST_F(ConnectionRoad, ANeededUpdateCoversEverything) {
  Begin({"-fakeappupdate"});
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  Frames(10);
  Look("app-update");
  TapKeeper({"answer", 1});
  // StepFrame returns false once the client wants to end, which is what the second answer asks
  // for.
  EXPECT_FALSE(app_->Engine().StepFrame());
}

}  // namespace
}  // namespace tests
