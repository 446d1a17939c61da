/*
 * Follows a session from its first connection through login and character selection into the
 * world, and checks the ways in which that can stop. A Player records the states, log lines,
 * errors and losses it meets, and the tests compare these after waiting with Reach or Until. Where
 * the path must go on by itself, a handler logs in at ReadyToLogin and joins at
 * CharacterSelection. The scenario given to the server decides what goes wrong, and tests of time
 * limits move a clock of their own by hand.
 */
#include "net/records/login.h"

#include <gmock/gmock.h>
#include <map>

#include "net/records/characters.h"
#include "net/records/own_character.h"
#include "net/records/selection.h"
#include "net/records/world.h"
#include "net/session/captcha_image.h"
#include "support/player.h"

namespace sample {
namespace {

using enum net::SessionState;
using testing::ElementsAre;
using testing::Pair;
using namespace std::chrono_literals;

TEST(LoginTest, WalksFromNothingIntoTheWorld) {
  PracticeServer server(Quiet());
  Player player;
  EXPECT_EQ(player.Session.State(), Disconnected);
  // Both calls come too early. They only leave a line in the log and change no state, as the list
  // of states further down begins with the connection.
  player.Session.Login("anna", "anna", 64);
  player.Session.JoinGame("Aldis");
  EXPECT_THAT(player.Log, ElementsAre("Not ready to login (state Disconnected)",
                                      "Not at character selection (state Disconnected)"));
  ASSERT_TRUE(player.Enter(server, "anna", "Aldis"));
  // The whole list is compared, so a step that is skipped, repeated or out of order fails here.
  EXPECT_THAT(player.States,
              ElementsAre(ConnectingGateway, VersionCheckSent, ShardListAsked, ReadyToLogin,
                          LoggingIn, ConnectingAgent, Authenticating, CharacterListAsked,
                          CharacterSelection, JoiningGame, LoadingWorld, InGame));
  EXPECT_EQ(player.Session.OwnCharacter().Name, "Aldis");
  std::map<int, int> bag;
  // Maps each slot to one number: the count for things that stack, the plus level for the others.
  // The pair of 13 and 148 below can thus be a count, while a sword would show its plus there.
  for (const auto& item : player.Session.OwnCharacter().Inventory)
    bag[item.Slot] = item.Class == net::ItemClass::Stackable ? item.Count : item.PlusLevel;
  EXPECT_THAT(bag, testing::IsSupersetOf({Pair(0, 3), Pair(6, 3), Pair(13, 148), Pair(17, 7)}));
  EXPECT_GT(player.Session.OwnCharacter().MaxHp, 0u);
  EXPECT_TRUE(
      player.Logged("Shards: Tornvale [64] 312/1000, Harrowmere [65] 0/1000 (offline) "
                    "(using 64)"));
  EXPECT_FALSE(player.Logged("!!"));
  player.Session.Close();
  EXPECT_EQ(player.Session.State(), Closed);
  // Closing from this side is not a loss, so no such event may be raised.
  EXPECT_TRUE(player.Lost.empty());
}

TEST(LoginTest, AsksForTheImageCodeUntilItIsRight) {
  auto scenario = Quiet();
  scenario.ImageCode = "4711";
  PracticeServer server(scenario);
  Player player;
  int pictures = 0;
  player.Hear<net::CaptchaImage>([&](const net::CaptchaImage& image) {
    ++pictures;
    // The first stroke of the 4 begins behind the margin, with a gap between its two strokes.
    auto dot = [&](int x, int y) { return image.Pixels[y * image.Width + x]; };
    // All four dots lie in row 12: x 11 is margin, 12 the first stroke, 20 the gap and 28 the
    // second stroke. This gives 0, 1, 0, 1 and fails if the picture is shifted or its rows are
    // mixed up.
    EXPECT_THAT((std::vector<int>{dot(11, 12), dot(12, 12), dot(20, 12), dot(28, 12)}),
                ElementsAre(0, 1, 0, 1));
  });
  player.Session.ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(player.Reach(ReadyToLogin));
  player.Session.SendImageCode("4711");
  // Nobody has asked for a code yet, so it is only noted in the log.
  EXPECT_TRUE(player.Logged("No captcha pending (state ReadyToLogin)"));
  player.Session.Login("anna", "anna", 64);
  ASSERT_TRUE(player.Reach(ImageCodeAsked));
  player.Session.SendImageCode("0000");
  ASSERT_TRUE(player.Reach(ImageCodeAsked));
  player.Session.SendImageCode("4711");
  ASSERT_TRUE(player.Reach(CharacterSelection));
  // One picture for the first question and a new one after the wrong code.
  EXPECT_EQ(pictures, 2);
  EXPECT_TRUE(player.Logged("Captcha accepted"));
}

TEST(LoginTest, ADamagedImageCodeLetsTryAgain) {
  Player player;
  // Needs no server: the state is set by hand, and an empty record stands for the damaged one. The
  // session must go back to a state from which Login works, not wait for a code that nobody can
  // read.
  player.Session.SetState(LoggingIn);
  player.Session.Raise(net::ImageCodeReceived{});
  ASSERT_EQ(player.Errors.size(), 1u);
  EXPECT_EQ(player.Errors[0].Text, "Could not read the image code from the server");
  EXPECT_EQ(player.Session.State(), ReadyToLogin);
}

TEST(LoginTest, TellsWhyALoginIsRefusedAndLetsTryAgain) {
  PracticeServer server(Quiet());
  Player player;
  // Switched on so that the packets of the login reach the log, where the password might show up.
  player.Session.LogsPackets = true;
  player.Session.ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(player.Reach(ReadyToLogin));
  player.Session.Login("anna", "a secret", 64);
  ASSERT_TRUE(player.Until([&] { return !player.Errors.empty(); }));
  EXPECT_EQ(player.Errors[0].Text,
            "@UIIT_STT_GLOBAL_PASSWORD_INPUT_ERROR|Password entry has "
            "failed {0} out of {1} times.");
  // The values fill the places in the text: {0} becomes 1 and {1} becomes 5, so the player reads
  // of one failed try out of five.
  EXPECT_THAT(player.Errors[0].Values, ElementsAre("1", "5"));
  ASSERT_TRUE(player.Reach(ReadyToLogin));
  player.Session.Login("anna", "anna", 64);
  ASSERT_TRUE(player.Reach(CharacterSelection));
  EXPECT_FALSE(player.Logged("a secret"));
  // Proves that packets were logged at all. Without this the check above would also pass on an
  // empty log.
  EXPECT_TRUE(player.Logged("LoginAnswer"));
}

TEST(LoginTest, WhoPlaysAlreadyIsNotThrownOutByASecondDevice) {
  PracticeServer server(Quiet());
  Player first, second;
  ASSERT_TRUE(first.Enter(server, "anna", "Aldis"));
  second.Session.ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(second.Reach(ReadyToLogin));
  second.Session.Login("anna", "anna", 64);
  ASSERT_TRUE(second.Until([&] { return !second.Errors.empty(); }));
  EXPECT_EQ(second.Errors[0].Text, "@UIO_MSG_ERROR_OVERLAP|This user is already connected.");
  // If the server had thrown the first player out, his session would only notice when pumped, so
  // this must come before his state is checked.
  first.Session.Pump();
  EXPECT_EQ(first.Session.State(), InGame);
  // Frees the account. The second player can then log in without starting over from the gateway.
  first.Session.Close();
  ASSERT_TRUE(second.Reach(ReadyToLogin));
  second.Session.Login("anna", "anna", 64);
  EXPECT_TRUE(second.Reach(CharacterSelection));
}

TEST(LoginTest, StopsForAnUpdate) {
  auto scenario = Quiet();
  // Newer than the client's own 235, so the version check ends in a request to update instead of
  // the login.
  scenario.Version = 240;
  PracticeServer server(scenario);
  Player player;
  std::vector<std::uint32_t> versions;
  player.Hear<net::PatchInfo>([&](const auto& patch) { versions.push_back(patch.NewVersion); });
  player.Session.ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(player.Reach(Closed));
  EXPECT_TRUE(player.Until([&] { return !versions.empty(); }));
  EXPECT_THAT(versions, ElementsAre(240u));
  EXPECT_TRUE(player.Logged("Client version 235 needs an update to 240: 1 files from 127.0.0.1:"));
  // The session stops on purpose here, which does not count as a lost connection.
  EXPECT_TRUE(player.Lost.empty());
}

TEST(LoginTest, SurvivesTheServersDeathInEachState) {
  for (auto state : {ConnectingGateway, VersionCheckSent, ShardListAsked, ReadyToLogin,
                     ImageCodeAsked, LoggingIn, ConnectingAgent, Authenticating, CharacterListAsked,
                     CharacterSelection, JoiningGame, LoadingWorld, InGame}) {
    SCOPED_TRACE(net::NameOf(state));
    auto scenario = Quiet();
    // That state is reached only if the server asks for a code. Without this the session would
    // walk past it and the server would never be stopped.
    if (state == ImageCodeAsked) scenario.ImageCode = "1";
    // Held by pointer, so that the handler can destroy the server in the middle of a step and a
    // new one can take its place.
    auto server = std::make_unique<PracticeServer>(scenario);
    Player player;
    auto& session = player.Session;
    player.Hear<net::SessionStateChanged>([&](const auto& change) {
      if (change.State == state) server.reset();
      // With the server gone, the handler must not go on to log in or join.
      if (!server) return;
      if (change.State == ReadyToLogin) session.Login("anna", "anna", 64);
      if (change.State == CharacterSelection) session.JoinGame("Mirelle");
    });
    session.ConnectGateway("127.0.0.1", server->Port());
    ASSERT_TRUE(player.Reach(Closed));
    // However far the session had got, the loss is told once and not again by later steps.
    ASSERT_EQ(player.Lost.size(), 1u);
    // What had come before its end is still handled.
    EXPECT_GE(player.Lost[0].State, state);
    EXPECT_NE(player.Lost[0].Reason, "");

    // The same session and the same handler are used again, to show that nothing of the broken
    // attempt is left behind.
    server = std::make_unique<PracticeServer>(Quiet());
    player.States.clear();
    // The handler sees this variable by reference. It must no longer name a state on the way, or
    // the new server would be stopped as well.
    state = Closed;
    session.ConnectGateway("127.0.0.1", server->Port());
    ASSERT_TRUE(player.Reach(InGame));
    EXPECT_EQ(player.States.size(), 12u);  // each step once: nobody hears twice
  }
}

TEST(LoginTest, ASilentServerEndsEachStepInWords) {
  // Pairs each waiting state with the message that would end it. With that message dropped, the
  // session is stuck in just that state.
  const struct {
    net::SessionState In;
    std::uint16_t Silent;  // the message that never comes
  } steps[] = {{VersionCheckSent, 0xA100}, {ShardListAsked, 0xA101},     {LoggingIn, 0xA102},
               {Authenticating, 0xA103},   {CharacterListAsked, 0xB007}, {JoiningGame, 0xB001},
               {LoadingWorld, 0x3020}};
  for (const auto& [state, silent] : steps) {
    SCOPED_TRACE(net::NameOf(state));
    auto scenario = Quiet();
    scenario.Drop = {silent, 0x3020};  // what ends the last step doesn't end an earlier one
    const PracticeServer server(scenario);
    net::GameSession::Time now{};
    // The session takes its time from now, so it passes only when the test moves it and no limit
    // is waited for in earnest.
    Player player([&] { return now; });
    auto& session = player.Session;
    player.Hear<net::SessionStateChanged>([&](const auto& change) {
      if (change.State == ReadyToLogin) session.Login("anna", "anna", 64);
      if (change.State == CharacterSelection) session.JoinGame("Aldis");
    });
    session.ConnectGateway("127.0.0.1", server.Port());
    ASSERT_TRUE(player.Reach(state));
    // Whatever else the server says here has come.
    for (int i = 0; i < 50; ++i, std::this_thread::sleep_for(1ms)) session.Pump();
    // One long frame is this side's own fault.
    now += 60s;
    // The clock has jumped by 60 seconds at once. Such a gap must not be taken for silence of the
    // server, so the state checked below must still be the same.
    session.Pump();
    // While the player has been asked something, the wait is his and not the server's. Sixty steps
    // of a second each must not end the session.
    session.PlayerAsked = true;
    for (int second = 0; second < 60; ++second, now += 1s) session.Pump();
    EXPECT_EQ(session.State(), state);
    session.PlayerAsked = false;
    // Now the server is the one who is waited for, and 32 seconds in small steps are more than it
    // is allowed.
    for (int second = 0; second < 32; ++second, now += 1s) session.Pump();
    EXPECT_EQ(session.State(), Closed);
    ASSERT_EQ(player.Errors.size(), 1u);
    EXPECT_THAT(player.Errors[0].Text, testing::StartsWith("@TVM_NET_NOT_ANSWERING|"));
    EXPECT_EQ(player.Lost.size(), 1u);
  }
}

TEST(LoginTest, NoticesAServerThatHangsInPlay) {
  const PracticeServer server(Quiet());
  net::GameSession::Time now{};
  Player player([&] { return now; });
  int answered = 0;
  player.Hear<net::PingAnswer>([&](const auto&) { ++answered; });
  ASSERT_TRUE(player.Enter(server, "anna", "Aldis"));
  // Goes in steps of one second, since a single long jump is not counted as silence.
  const auto pass = [&](int seconds) {
    for (int second = 0; second < seconds; ++second, now += 1s) player.Session.Pump();
  };
  pass(60);
  EXPECT_EQ(player.Session.State(), InGame) << "a quiet server is fine";
  player.Session.Send(net::Ping{1});
  ASSERT_TRUE(player.Until([&] { return answered == 1; }));
  pass(60);
  EXPECT_EQ(player.Session.State(), InGame);
  // Makes the server leave the next ping unanswered. That is the one with 2, while 3 is answered
  // and shows that the server is still alive.
  player.Say("!next Ping never");
  player.Session.Send(net::Ping{2});
  player.Session.Send(net::Ping{3});
  ASSERT_TRUE(player.Until([&] { return answered == 2; }));
  pass(60);
  EXPECT_EQ(player.Session.State(), InGame) << "it still answers";
  player.Say("!next Ping never");
  bool echoed = false;
  player.Hear<net::AssistAnswered>([&](const auto&) { echoed = true; });
  // The answer to this shows that the server has taken the line before it. Nothing else is awaited
  // then, and the ping that follows is the one left without an answer.
  player.Session.Send(net::AssistTarget{});
  ASSERT_TRUE(player.Until([&] { return echoed; }));
  player.Session.Send(net::Ping{4});
  // The same 32 seconds that end a silent step of the login also end a session in play, but only
  // because a question is open.
  pass(32);
  EXPECT_EQ(player.Session.State(), Closed);
  EXPECT_EQ(player.Lost.size(), 1u);
}

TEST(LoginTest, KeepsThePasswordFromServersThatEverybodyCanRead) {
  for (const int security : {0x04, 0x06}) {  // without a cipher, and with its key in the clear
    SCOPED_TRACE(security);
    auto scenario = Quiet();
    scenario.Security = static_cast<std::uint8_t>(security);
    const PracticeServer server(scenario);
    for (const bool allowed : {false, true}) {
      Player player;
      // The player's own choice decides. Without it the session closes before it is ready for a
      // login, so no password is ever sent over such a line.
      player.Session.Settings.PlainLogin = allowed;
      player.Session.ConnectGateway("127.0.0.1", server.Port());
      ASSERT_TRUE(player.Reach(allowed ? ReadyToLogin : Closed));
      if (!allowed)
        EXPECT_THAT(player.Errors.at(0).Text, testing::StartsWith("@TVM_NET_NO_CIPHER|"));
    }
  }
}

// Whatever such a line does to a login, it ends in the world or in words.
TEST(LoginTest, ALineThatLosesBytesKeepsNobodyWaiting) {
  for (std::uint32_t seed = 1; seed <= 6; ++seed) {
    SCOPED_TRACE(seed);
    auto scenario = Quiet();
    // The seeds run from 100 to 600 and are fixed, so a run that fails can be repeated with the
    // same losses.
    scenario.Line = {.LosesOneIn = 1000, .Seed = seed * 100};
    const PracticeServer server(scenario);
    net::GameSession::Time now{};
    Player player([&] { return now; });
    auto& session = player.Session;
    player.Hear<net::SessionStateChanged>([&](const auto& change) {
      if (change.State == ReadyToLogin) session.Login("anna", "anna", 64);
      if (change.State == CharacterSelection) session.JoinGame("Aldis");
    });
    session.ConnectGateway("127.0.0.1", server.Port());
    EXPECT_TRUE(player.Until([&] {
      // Each look at the condition moves the clock by 20 ms. The 32 seconds after which a silent
      // step is given up are thus reached in 1,600 looks instead of real time.
      now += 20ms;
      return session.State() == InGame || !player.Errors.empty();
    })) << net::NameOf(session.State());
  }
}

TEST(LoginTest, MakesDeletesAndRestoresCharacters) {
  PracticeServer server(Quiet());
  Player player;
  std::vector<std::string> listed;
  // Each list replaces the one before, while answers to other actions are passed over. The handler
  // fills it in one go, so the waits below never see half a list.
  player.Hear<net::CharacterAnswer>([&](const net::CharacterAnswer& answer) {
    if (answer.Action != net::CharacterAction::List) return;
    listed.clear();
    for (const auto& character : answer.Characters) listed.push_back(character.ToString());
  });
  player.Session.ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(player.Reach(ReadyToLogin));
  player.Session.Login("ben", "ben", 64);
  ASSERT_TRUE(player.Reach(CharacterSelection));
  EXPECT_THAT(listed, ElementsAre("Corvin Lv.12 (RefObj 1911)"));

  auto ask = [&](net::CharacterAction action, const std::string& name) {
    net::CharacterOp op{action, name, 1920, 0x22, 3637, 3638, 3639, 3632};
    EXPECT_TRUE(player.Session.Send(op));
  };
  // The name belongs to the character that is there already, so this must end in an error and
  // leave the list as it is.
  ask(net::CharacterAction::Create, "Corvin");
  ASSERT_TRUE(player.Until([&] { return !player.Errors.empty(); }));
  EXPECT_EQ(player.Errors[0].Text, "@UIO_MSG_ERROR_ID|This name is already in use.");
  ask(net::CharacterAction::Create, "Wren");
  ASSERT_TRUE(player.Until([&] { return listed.size() == 2; }));
  ask(net::CharacterAction::Delete, "Wren");
  // The deleted character stays in the list with a mark, so it keeps its place at index 1 and can
  // still be restored.
  ASSERT_TRUE(player.Until([&] { return listed[1] == "Wren Lv.1 (RefObj 1920) [deleting]"; }));
  player.Session.JoinGame("Wren");
  // The second error, after the one for the name: a character marked for deletion can't enter, and
  // the session stays at the selection.
  ASSERT_TRUE(player.Until([&] { return player.Errors.size() == 2; }));
  EXPECT_EQ(player.Session.State(), CharacterSelection);
  ask(net::CharacterAction::Restore, "Wren");
  ASSERT_TRUE(player.Until([&] { return listed[1] == "Wren Lv.1 (RefObj 1920)"; }));
  player.Session.JoinGame("Wren");
  ASSERT_TRUE(player.Reach(InGame));
  player.Session.Send(net::Logout{net::LogoutMode::Restart});
  ASSERT_TRUE(player.Reach(Closed));
  // A logout that was asked for ends in Closed without being told as a loss.
  EXPECT_TRUE(player.Lost.empty());
}

}  // namespace
}  // namespace sample
