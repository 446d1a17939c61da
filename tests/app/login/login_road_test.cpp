/*
 * Walks the login from the first form to the game and back, on the styled screens and on the plain
 * ones used without game files. The tests act through taps and typed text, then compare the state
 * of Flow with what the screens and the error line show. Logging in leads to CharacterSelection,
 * sometimes by way of an image code, and choosing a character leads to InGame. Closing the flow
 * brings the form back, with the password gone.
 */
#include "support/login_road.h"

#include <gmock/gmock.h>

namespace tests {
namespace {

using login::StartScreen;
using testing::HasSubstr;
using enum net::SessionState;

struct OverSockets : LoginRoad {
  OverSockets() : LoginRoad(true) {}
};

TEST_F(OverSockets, LeadsThroughTheStyledScreens) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  Tap("guard");
  EXPECT_THAT(app_->Engine().PhoneScript().Requests().LastLink, HasSubstr("ombrelis"));
  Tap("list");
  ASSERT_TRUE(app_->Until([&] { return Screens().Panel().Servers.Shown; }));
  Photograph("servers", false);
  Tap({"shard", 0});
  Tap("select");

  Fill("id", "anna");
  Tap("connect");
  // The password is still missing, so "connect" must move the typing to its field instead of
  // sending anything. The letters arrive there without a tap on it.
  Type("wr");
  EXPECT_EQ(Screens().Panel().PasswordText, "wr") << "it asks for what is missing";
  LogIn("anna", "wrong");
  ASSERT_TRUE(app_->Until([&] { return !Errors().empty(); }));
  EXPECT_EQ(Errors(), "Password entry has failed 1 out of 5 times.");
  Photograph("refused");
  LogIn("anna", "anna");
  ASSERT_TRUE(ReachCharacters(2));

  Choose(1);
  Photograph("characters");
  Tap("back");
  EXPECT_EQ(Scene().Selected(), -1) << "the first press only lets go of the chosen one";
  EXPECT_EQ(Flow().State(), CharacterSelection);

  Choose(0);
  // The second of two quick taps, by a clock that no slow machine disturbs.
  auto& characters = app_->Get<login::CharacterFlow>();
  // The times are passed in by hand: 1000 and 1200 lie 200 apart, near enough for a double tap.
  // The first must not join yet.
  characters.TapCharacter(0, 1000);
  EXPECT_EQ(Flow().State(), CharacterSelection);
  characters.TapCharacter(0, 1200);
  ASSERT_TRUE(app_->Reach(InGame));
  Flow().Close();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  EXPECT_TRUE(Screens().Panel().PasswordText.empty());
  Frames(2);
  // Nothing is tapped beforehand: the form has to come back with the password field already taking
  // the keys.
  Type("anna");
  EXPECT_EQ(Screens().Panel().PasswordText, "anna") << "who comes back types that at once";

  LogIn("cleo", "cleo");
  ASSERT_TRUE(ReachCharacters(1));
  Choose(0);
  Tap("start");
  ASSERT_TRUE(app_->Reach(InGame));
  EXPECT_EQ(app_->Session().OwnCharacter().Name, "Tamsin");
}

TEST_F(OverSockets, DeletesAndRestoresACharacter) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  LogIn("anna", "anna");
  ASSERT_TRUE(ReachCharacters(2));
  // Reads the list anew at each call, and its last entry is Mirelle, the one deleted below.
  const auto deleting = [&] { return Scene().Characters().back().Entry.Deleting; };
  Choose(0);
  Tap("delete");
  Tap({"answer", 0});
  Photograph("delete-master", false);
  // This answer closes the box about the guild without deleting him, which clears the way to
  // choose the other character.
  Tap({"answer", 0});  // he leads a guild, which keeps him
  Choose(1);
  Tap("delete");
  Photograph("delete", false);
  Tap({"answer", 0});
  ASSERT_TRUE(app_->Until(deleting));
  ASSERT_TRUE(SeeCharacters());
  Photograph("deleting");
  // A character being deleted can't be played: the press gives an error and the state stays where
  // it was.
  Tap("start");
  EXPECT_EQ(Errors(), "Mirelle is being deleted.");
  EXPECT_EQ(Flow().State(), CharacterSelection);
  Tap("restore");
  Tap({"answer", 0});
  EXPECT_TRUE(app_->Until([&] { return !deleting(); }));
}

TEST_F(OverSockets, AsksForTheImageCode) {
  sample::Scenario scenario;
  scenario.ImageCode = "4071";
  Begin({}, SampleGame(), scenario);
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  LogIn("ben", "ben");
  ASSERT_TRUE(ReachScreen(StartScreen::ImageCode));
  Frames(2);
  Tap("code");
  Type("12");
  Photograph("code");
  Tap("confirm");
  ASSERT_TRUE(app_->Until([&] { return Flow().State() == ImageCodeAsked; }));
  Frames(3);
  EXPECT_EQ(Errors(), "The code was wrong. Please try the new one.");
  Tap("code");
  // The space in front must be dropped, or the code would not match 4071.
  Type(" 4071");
  Press(engine::Key::Return);
  EXPECT_TRUE(ReachCharacters(1)) << "a new picture has cleared the old letters";
}

// The same road without the game's files.
TEST_F(OverSockets, LeadsThroughThePlainScreens) {
  const TemporaryFolder empty;
  // An empty data folder leaves the client without pictures for its styled screens, so it starts
  // on the plain one.
  Begin({}, empty.Path().string());
  ASSERT_TRUE(ReachScreen(StartScreen::Plain));
  Photograph("plain-server", false);
  Tap("connect");
  ASSERT_TRUE(app_->Reach(ReadyToLogin));
  Frames(2);
  LogInPlain("anna");
  ASSERT_TRUE(app_->Reach(CharacterSelection));
  Photograph("plain-characters");
  Tap({"character", 0});
  ASSERT_TRUE(app_->Reach(InGame));
  Photograph("plain-joined", false);
  Tap("disconnect");
  EXPECT_EQ(Flow().State(), Closed);
  EXPECT_TRUE(Flow().Password.empty());
}

TEST_F(OverSockets, TypesTheServersAddress) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  Tap("macro");
  ASSERT_TRUE(ReachScreen(StartScreen::Plain));
  Frames(2);
  login::ServerAddress& server = app_->Get<login::ServerAddress>();
  const std::string port = server.ServerPort;
  // A port runs from 1 to 65535: the first two lie just outside, the third is empty and the last
  // is not a number to its end.
  for (const char* wrong : {"0", "65536", "", "15x"}) {
    server.ServerPort = wrong;
    Tap("connect");
    EXPECT_EQ(Errors(), "Invalid port") << wrong;
  }
  // None of the refused values may have reached the stored settings.
  EXPECT_EQ(std::to_string(app_->Engine().Stored().Number("port")), port);
  server.ServerPort = port;
  const std::string host = server.ServerHost;
  Frames(2);
  Fill("host", "half.exam");
  Tap("back");
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  EXPECT_EQ(server.ServerHost, host) << "only \"Connect\" takes it over";
  Tap("macro");
  ASSERT_TRUE(ReachScreen(StartScreen::Plain));
  Frames(2);
  server.ServerPort = " " + port + " ";
  server.ServerHost = " 127.0.0.1 ";
  Tap("connect");
  ASSERT_TRUE(app_->Reach(ReadyToLogin));
  EXPECT_EQ(app_->Engine().Stored().Text("host"), "127.0.0.1");
  EXPECT_TRUE(ReachScreen(StartScreen::Login));
}

// A press while the client is busy must neither connect again nor log in twice.
TEST_F(OverSockets, SendsOneLoginForManyPresses) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  int logins = 0, connections = 0;
  const auto states = app_->Session().On<net::SessionStateChanged>([&](const auto& change) {
    // The comparison adds 1 for a matching change and 0 for any other, so each entry into the
    // state is counted, even one that has passed before the test looks again.
    logins += change.State == LoggingIn;
    connections += change.State == ConnectingGateway;
  });
  LogIn("anna", "anna");
  // These presses come while the first login is still under way, and none of them may start
  // another.
  for (int i = 0; i < 5; ++i) Press(engine::Key::Return);
  ASSERT_TRUE(app_->Reach(CharacterSelection));
  EXPECT_EQ(logins, 1);
  EXPECT_EQ(connections, 1);
}

TEST_F(OverSockets, LiftsTheFormAboveThePhonesKeyboard) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  Tap("pw");
  // The keyboard takes the lower 330 of the screen, so the button must end up higher than that to
  // be reached.
  app_->Engine().PhoneScript().Answers.KeyboardHeight = 330;
  Frames(2);
  const auto button = app_->Engine().Interface().PointOn(Screens(), "connect");
  ASSERT_TRUE(button);
  EXPECT_GT(button->y, 330) << "points count from below";
  SavePicture("start-keyboard", app_->Engine().Screen().Read());
}

}  // namespace
}  // namespace tests
