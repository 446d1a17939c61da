/*
 * Runs reconnecting, PIN questions, the choice of a region, the start check and the demand for a
 * newer app against practice servers on this machine. Until moves everything: in a frame the
 * session works, now_ jumps ahead and the keepers tick, so long pauses pass quickly. A test
 * starts, destroys or replaces server_ to cause an event, then reads session state, the keepers'
 * answers, ErrorText and the shown log. port_ remembers where the server was, so that a later one
 * can return at the same place and be found.
 */
#include <gmock/gmock.h>

#include "engine/log/app_log.h"
#include "engine/log/hidden_texts.h"
#include "engine/preferences/preferences.h"
#include "engine/text/text_engine.h"
#include "gamedata/store/game_data_context.h"
#include "login/connection/app_update_check.h"
#include "login/connection/gateway_regions.h"
#include "login/connection/passcode_flow.h"
#include "login/connection/reconnection.h"
#include "login/connection/start_check.h"
#include "login/error_line.h"
#include "login/server_address.h"
#include "net/records/characters.h"
#include "support/local_web_host.h"
#include "support/player.h"
#include "support/temporary_folder.h"

// The keepers of the connection against real servers; only the clock is the test's.
namespace login {
namespace {

using enum net::SessionState;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// errors_ is declared ahead of passcode_ and reconnection_, which take it when they are built.
// player_ comes last, so callbacks may name it but must not run before the fixture is complete; at
// the end it is destroyed first, ahead of the keepers that were told of its session.
class PracticeTest : public testing::Test {
 protected:
  PracticeTest() {
    // The log outlives a single test, and lines left from an earlier one could satisfy Contains.
    engine::ShownLog().LogLines.clear();
    errors_.OnSession(player_.Session);
    passcode_.OnSession(player_.Session);
    reconnection_.OnSession(player_.Session);
  }

  sample::PracticeServer& Serve(sample::Scenario scenario = sample::Quiet()) {
    // The new server is built before the old one in server_ is destroyed. A test that reuses a
    // port therefore has to reset server_ first.
    server_ = std::make_unique<sample::PracticeServer>(std::move(scenario));
    return *server_;
  }
  // Also what Reconnection calls for its tries, so they go to port_ even after the server there is
  // gone.
  void Connect() { player_.Session.ConnectGateway("127.0.0.1", port_); }
  // Returns false as soon as a state isn't reached, and the tests stop there with ASSERT_TRUE.
  bool LogIn() {
    port_ = server_->Port();
    Connect();
    if (!player_.Reach(ReadyToLogin)) return false;
    player_.Session.Login("anna", "anna", 64);
    return player_.Reach(CharacterSelection);
  }
  // Frames with a clock that runs ahead, until something has come true.
  bool Until(const std::function<bool()>& come, double secondsAFrame = 0.05) {
    // The keepers tick before come is asked, so it sees what this very frame has done. At 0.05 it
    // takes 20 frames to make one second for them; tests with long waits pass 1 or 5.
    return player_.Until([&] {
      now_ += secondsAFrame;
      reconnection_.Tick(now_);
      passcode_.Tick(now_);
      return come();
    });
  }
  const auto& Log() { return engine::ShownLog().LogLines; }

  tests::TemporaryFolder folder_;
  engine::Preferences stored_{folder_ / "preferences"};
  engine::TextEngine texts_;
  gamedata::GameDataContext data_{{}, texts_};
  ErrorLine errors_{data_};
  // Reconnection reads this through Password and empties it through ForgetPassword, so a test can
  // see whether it was forgotten.
  std::string password_ = "anna";
  double now_ = 0;
  std::uint16_t port_ = 0;
  std::unique_ptr<sample::PracticeServer> server_;
  PasscodeFlow passcode_{{std::byte{7}}, errors_, [this] { player_.Session.Close(); }};
  // PinAsked joins the two keepers: this is how the reconnection learns that the player has to
  // answer first.
  Reconnection reconnection_{{.Connect = [this] { Connect(); },
                              .FilesBusy = [] { return false; },
                              .PinAsked = [this] { return passcode_.IsAsked(); },
                              .Password = [this] { return password_; },
                              .ForgetPassword = [this] { password_.clear(); }},
                             errors_};
  sample::Player player_;
};

TEST_F(PracticeTest, ALostWorldIsEnteredAgain) {
  Serve();
  ASSERT_TRUE(LogIn());
  player_.Session.JoinGame("Mirelle");
  ASSERT_TRUE(player_.Reach(InGame));
  server_.reset();
  // By the third try at least one has failed against the closed port, so the reason must be on
  // show.
  ASSERT_TRUE(Until([&] { return reconnection_.Tries() == 3; }));
  EXPECT_TRUE(reconnection_.IsReconnecting());
  EXPECT_EQ(errors_.ErrorText,
            "The server is closed right now. Please try again in a few minutes.");

  auto scenario = sample::Quiet();
  // The tries go to port_, so the new server has to listen exactly there.
  scenario.Port = port_;
  Serve(scenario);
  ASSERT_TRUE(Until([&] { return player_.Session.State() == InGame; }));
  // A wait of its own, because the session may be in the game before the reconnection has ticked
  // and noticed it.
  ASSERT_TRUE(Until([&] { return !reconnection_.IsReconnecting(); }));
  EXPECT_EQ(player_.Session.OwnCharacter().Name, "Mirelle");
  EXPECT_EQ(errors_.ErrorText, "");
  EXPECT_THAT(Log(), Contains("Reconnecting as anna / Mirelle"));
  EXPECT_THAT(Log(), Contains("Reconnect ended: Succeeded"));
}

TEST_F(PracticeTest, TenFailuresEndIt) {
  Serve();
  ASSERT_TRUE(LogIn());
  player_.Session.JoinGame("Aldis");
  ASSERT_TRUE(player_.Reach(InGame));
  server_.reset();
  ASSERT_TRUE(Until([&] { return reconnection_.IsReconnecting(); }));
  // If the pauses are those of ReconnectJobTest, they add up to 142 seconds: 1, 2, 3, 5, 8, 13, 20
  // and three times 30. That would be over 2,800 frames at the usual pace, but some thirty at 5
  // seconds each, besides the time for connecting.
  ASSERT_TRUE(Until([&] { return !reconnection_.IsReconnecting(); }, 5));
  EXPECT_THAT(Log(), Contains(HasSubstr("Reconnect try 10 of 10 (last: ")));
  EXPECT_THAT(Log(), Contains(HasSubstr("Reconnect ended: GaveUp")));
  EXPECT_EQ(errors_.ErrorText, "Could not reconnect to the server. Please log in again.");
}

TEST_F(PracticeTest, WhoLogsOutStaysOut) {
  // Once the server ends the logout itself, and once it dies in the middle of a countdown of 60
  // seconds. Neither may be taken for a lost connection.
  for (const bool serverDies : {false, true}) {
    SCOPED_TRACE(serverDies);
    auto scenario = sample::Quiet();
    scenario.LogoutSeconds = serverDies ? 60 : 0;
    Serve(scenario);
    ASSERT_TRUE(LogIn());
    player_.Session.JoinGame("Aldis");
    ASSERT_TRUE(player_.Reach(InGame));
    bool counting = false;
    const auto counts =
        player_.Session.On<net::LogoutCountdown>([&](const auto&) { counting = true; });
    player_.Session.Send(net::Logout{});
    // The countdown proves that the server has received the logout; before that, its end would be
    // an ordinary loss.
    ASSERT_TRUE(Until([&] { return counting; }));
    if (serverDies) server_.reset();
    ASSERT_TRUE(Until([&] { return player_.Session.State() == Closed; }));
    // Ten seconds are ample for a first try to begin, if one were planned.
    for (int i = 0; i < 10; ++i) reconnection_.Tick(now_ += 1);
    EXPECT_FALSE(reconnection_.IsReconnecting());
    EXPECT_EQ(player_.Session.State(), Closed);
    EXPECT_EQ(password_, "") << "whoever has the phone next needs it again";
    // The password was forgotten as a secret as well, so the log no longer masks that word.
    EXPECT_EQ(engine::MaskSecrets("it was anna"), "it was anna");
    // The first round emptied it, and without a new one the check in the second round would prove
    // nothing.
    password_ = "anna";
  }
}

TEST_F(PracticeTest, APinLetsAWaitingCharacterIn) {
  auto scenario = sample::Quiet();
  scenario.Pin = "4711";
  scenario.PinAtJoin = true;
  Serve(scenario);
  ASSERT_TRUE(LogIn());
  // PinAtJoin puts the question off until a character wants to enter, so the login alone doesn't
  // bring it up.
  EXPECT_FALSE(passcode_.IsAsked());
  player_.Session.JoinGame("Aldis");
  ASSERT_TRUE(Until([&] { return passcode_.IsAsked(); }));
  EXPECT_EQ(player_.Session.State(), CharacterSelection);
  const auto enter = [&](std::string_view pin) {
    for (const char digit : pin) passcode_.Pad.Press(digit);
    // Asks the server to remember this device, which is why the last join in this test meets no
    // question.
    passcode_.Pad.Ticked = true;
    passcode_.Pad.Submit();
    EXPECT_TRUE(passcode_.Pad.IsWaiting());
    // Any answer ends the waiting, right or wrong; the callers then look at which it was.
    return Until([&] { return !passcode_.Pad.IsWaiting(); });
  };
  ASSERT_TRUE(enter("0000"));
  EXPECT_EQ(errors_.ErrorText, "Wrong PIN code. Tries left: 4");
  EXPECT_TRUE(passcode_.IsAsked());
  // What was typed is masked from then on, even though it was the wrong PIN.
  EXPECT_EQ(engine::MaskSecrets("they typed 0000"), "they typed ***");
  ASSERT_TRUE(enter("4711"));
  EXPECT_FALSE(passcode_.IsAsked());
  // JoinGame isn't called again: the right PIN lets the waiting join go on by itself.
  ASSERT_TRUE(player_.Reach(InGame));

  // A changed PIN; the window keeps what the guard says.
  passcode_.OpenPasscodeChange();
  // The old PIN, the new one and the new one repeated, each in its own field.
  for (const char* text : {"4711", "123456", "123456"}) {
    for (const char* digit = text; *digit; ++digit) passcode_.Change.Press(*digit);
    passcode_.Change.NextField();
  }
  passcode_.Change.Submit();
  ASSERT_TRUE(Until([&] { return !passcode_.Change.IsOpen(); }));

  // The device was remembered: no question now.
  player_.Session.Close();
  ASSERT_TRUE(LogIn());
  player_.Session.JoinGame("Aldis");
  ASSERT_TRUE(player_.Reach(InGame));
  EXPECT_FALSE(passcode_.IsAsked());
  EXPECT_TRUE(passcode_.IsOn()) << "the PIN may still be changed";
  // The old PIN was typed twice, to enter and to change, and must not show up in any line.
  for (const auto& line : Log()) EXPECT_THAT(line, testing::Not(HasSubstr("4711")));
}

TEST_F(PracticeTest, ARememberedDeviceAlsoEndsAWaitingJoin) {
  auto scenario = sample::Quiet();
  scenario.Pin = "4711";
  scenario.PinAtJoin = true;
  Serve(scenario);
  ASSERT_TRUE(LogIn());
  player_.Session.JoinGame("Aldis");
  ASSERT_TRUE(Until([&] { return passcode_.IsAsked(); }));
  using Outcome = net::PasscodeReply::Outcome;
  // Put in as if the server had sent it, so no PIN is typed at all. The join has to go on within
  // this call, since no frame runs before the checks.
  player_.Session.InjectIncomingPacket(
      net::OpcodeTable::Game().Build(net::PasscodeReply{.Result = Outcome::DeviceRemembered}));
  EXPECT_EQ(player_.Session.State(), JoiningGame);
  EXPECT_FALSE(passcode_.IsAsked());
}

TEST_F(PracticeTest, TheLastWrongPinLeadsBackToTheLogin) {
  auto scenario = sample::Quiet();
  scenario.Pin = "4711";
  Serve(scenario);
  ASSERT_TRUE(LogIn());
  ASSERT_TRUE(Until([&] { return passcode_.IsAsked(); }));
  // Five tries lead from "Tries left: 4" down to 0. A wrong answer empties the field, so four new
  // digits make a full PIN again. The fifth answer closes the form and the session, while its
  // message stays for the login.
  for (int tries = 0; tries < 5; ++tries) {
    for (int i = 0; i < 4; ++i) passcode_.Pad.Press('0');
    passcode_.Pad.Submit();
    ASSERT_TRUE(Until([&] { return !passcode_.Pad.IsWaiting(); }));
  }
  EXPECT_FALSE(passcode_.IsAsked());
  EXPECT_EQ(player_.Session.State(), Closed);
  EXPECT_EQ(errors_.ErrorText, "Wrong PIN code. Tries left: 0");
}

TEST_F(PracticeTest, ASilentGuardKeepsNobodyWaitingForEver) {
  auto scenario = sample::Quiet();
  scenario.Pin = "new";
  scenario.PinSilent = true;
  Serve(scenario);
  ASSERT_TRUE(LogIn());
  ASSERT_TRUE(Until([&] { return passcode_.IsAsked(); }));
  // This server wants a PIN to be made, so the form has two fields.
  EXPECT_EQ(passcode_.Pad.Kind(), PasscodeForm::Mode::Create);
  for (const char digit : std::string("12341234")) {
    passcode_.Pad.Press(digit);
    // The first four digits fill field 0, and from then on the rest goes to field 1. Setting
    // Active again with the later digits changes nothing.
    if (passcode_.Pad.Fields()[0].size() == 4) passcode_.Pad.Active = 1;
  }
  passcode_.Pad.Submit();
  ASSERT_TRUE(passcode_.Pad.IsWaiting());
  // The server never answers, so what ends the waiting is the time limit. A second a frame gets
  // there quickly.
  ASSERT_TRUE(Until([&] { return !passcode_.Pad.IsWaiting(); }, 1));
  EXPECT_THAT(passcode_.Pad.Message().Text, HasSubstr("No answer from the server. Try again."));
  // Giving up leads to the callback that passcode_ was built with, which closes the session.
  passcode_.Pad.Cancel();
  EXPECT_EQ(player_.Session.State(), Closed);
}

TEST_F(PracticeTest, APinAskedWhileRejoiningEndsTheReconnection) {
  Serve();
  ASSERT_TRUE(LogIn());
  player_.Session.JoinGame("Aldis");
  ASSERT_TRUE(player_.Reach(InGame));
  // Frees the port before Serve builds the next server on it.
  server_.reset();
  auto scenario = sample::Quiet();
  scenario.Port = port_;
  // The question comes at the join in the first round and already after the login in the second.
  for (const bool atJoin : {true, false}) {
    SCOPED_TRACE(atJoin);
    scenario.Pin = "4711";
    scenario.PinAtJoin = atJoin;
    Serve(scenario);
    // Both must hold: the form is open and the reconnection has stepped back, or the two would
    // work on the same session.
    ASSERT_TRUE(Until([&] { return passcode_.IsAsked() && !reconnection_.IsReconnecting(); }));
    for (const char digit : std::string("4711")) passcode_.Pad.Press(digit);
    passcode_.Pad.Submit();
    // The test doesn't join by itself, so after the PIN the way into the game has to go on without
    // it.
    ASSERT_TRUE(Until([&] { return player_.Session.State() == InGame; }));
    // Cuts the connection for the next round and frees the port; after the last round it merely
    // ends the server.
    server_.reset();
  }
}

class RegionsTest : public PracticeTest {
 protected:
  // Acts as a new start of the app: the address is loaded and the regions are built afresh, while
  // stored_ lives on and carries over what earlier runs have saved. Without an argument the files
  // address leads to port 1 of this machine, where no test serves a list.
  void Begin(const std::string& filesAddress = "http://127.0.0.1:1") {
    server_address_.Load();
    regions_ = std::make_unique<GatewayRegions>(
        GatewayRegions::Host{.FilesAddress = [filesAddress] { return filesAddress; },
                             .LoginRuns = [] { return false; },
                             .AddressChanged = [this] { errors_.ErrorText.clear(); }},
        server_address_, stored_, data_);
    regions_->OnSession(player_.Session);
  }
  // Adds the regions to the keepers that Until ticks; they come last, just before come is asked.
  bool Frames(const std::function<bool()>& come) {
    return Until([&] {
      regions_->Tick(now_);
      return come();
    });
  }
  std::string Address() { return server_address_.ServerHost + ":" + server_address_.ServerPort; }

  ServerAddress server_address_{stored_};
  std::unique_ptr<GatewayRegions> regions_;
};

TEST_F(RegionsTest, AClosedGatewayShowsAndTheFastestIsChosenUntilThePlayerChooses) {
  const sample::PracticeServer eu(sample::Quiet()), us(sample::Quiet());
  const auto entry = [](const char* name, int port) {
    return std::string(name) + "@127.0.0.1:" + std::to_string(port);
  };
  const std::string list =
      entry("EU", eu.Port()) + ";" + entry("Off", 1) + ";" + entry("US", us.Port());
  Begin();
  regions_->Staged.Regions = list;
  ASSERT_TRUE(Frames([&] { return !regions_->Pings().empty(); }));
  // A region without an answer has no ping, which sets it apart from one with a ping of 0.
  EXPECT_TRUE(regions_->Pings()[0] && !regions_->Pings()[1] && regions_->Pings()[2]);
  EXPECT_TRUE(regions_->IsSettled());

  Begin();
  regions_->Staged.Regions = list;
  // Given pings make the choice certain: 20 is the lowest and belongs to US, index 2, while x
  // leaves the middle region without an answer.
  regions_->Staged.Pings = "80,x,20";
  regions_->Tick(now_);
  EXPECT_EQ(regions_->RegionIndex(), 2);
  EXPECT_EQ(Address(), "127.0.0.1:" + std::to_string(us.Port()));
  // The choice made by speed isn't saved, so a later run is free to choose again.
  EXPECT_FALSE(stored_.Has("tornvale.region"));

  player_.Session.ConnectGateway("127.0.0.1", us.Port());
  ASSERT_TRUE(player_.Reach(ReadyToLogin));
  // Cleared so that the check below shows that SelectRegion has set it.
  regions_->RegionGatewayWanted = false;
  // The player's own choice: it closes the session with the other gateway and is saved for later
  // runs.
  regions_->SelectRegion(0, true);
  EXPECT_EQ(player_.Session.State(), Closed);
  EXPECT_TRUE(regions_->RegionGatewayWanted);
  EXPECT_EQ(Address(), "127.0.0.1:" + std::to_string(eu.Port()));

  Begin();  // the next run
  regions_->Staged.Regions = list;
  regions_->Staged.Pings = "80,x,20";
  regions_->Tick(now_);
  // By the pings it would be 2 again, so 0 proves that the saved choice wins.
  EXPECT_EQ(regions_->RegionIndex(), 0);
}

TEST_F(RegionsTest, KeepsTheLastGoodListAndTheAddressThatThePlayerTyped) {
  std::string answer =
      "HTTP/1.1 200 OK\r\n\r\n"
      R"({"regions":[{"name":"One","host":"127.0.0.1","port":5}]})";
  // answer is held by reference, so changing it below changes what the next request gets.
  const support::LocalWebHost host([&](const std::string&) { return answer; });
  const std::string files = host.Address("");
  Begin(files);
  ASSERT_TRUE(Frames([&] { return regions_->IsSettled(); }));
  EXPECT_EQ(Address(), "127.0.0.1:5");

  // A missing file, an answer swollen by 70,000 blanks and an empty list. After each of them the
  // list from the first run must still be in use.
  for (const std::string& bad :
       {std::string("HTTP/1.1 404 Not Found\r\n\r\n{}"),
        "HTTP/1.1 200 OK\r\n\r\n" + std::string(70'000, ' ') + R"({"regions":[]})",
        std::string("HTTP/1.1 200 OK\r\n\r\n{\"regions\":[]}")}) {
    answer = bad;
    Begin(files);
    regions_->Tick(now_);
    // One tick after the start the saved list is already there; the checks after settling show
    // that the bad answer hasn't replaced it.
    ASSERT_EQ(regions_->Regions().size(), 1u);
    ASSERT_TRUE(Frames([&] { return regions_->IsSettled(); }));
    EXPECT_EQ(regions_->Regions()[0].Name, "One");
  }
  EXPECT_THAT(Log(), Contains("[Region] regions.json not used: no region switched on"));

  Begin(files);
  regions_->Staged.Regions = "A@a:1;B@b:2";
  regions_->Staged.Pings = "";
  regions_->Tick(now_);
  // Fits neither region, as an address typed by the player would. Pinging must not replace it with
  // the fastest one.
  server_address_.ServerHost = "my.example";
  regions_->PingRegions(true);
  EXPECT_EQ(server_address_.ServerHost, "my.example");
}

TEST_F(RegionsTest, AMovedGatewayIsNotTakenForATypedOneWheneverTheAppEnds) {
  const std::string was = "Home@127.0.0.1:5", is = "Home@127.0.0.1:6";
  // The gateway moves from port 5 to 6 between the first run and the second. The second saves no
  // address, so the third again finds the old one and must still follow the list.
  for (const std::string& list : {was, is, is}) {
    Begin();
    regions_->Staged.Regions = list;
    regions_->Tick(now_);  // no more: nobody connects
    EXPECT_EQ(regions_->RegionIndex(), 0);
    EXPECT_EQ("Home@" + Address(), list);
    // What connecting would save. From now on the stored address is the region's old one, which
    // could be mistaken for a typed one.
    if (list == was) server_address_.StoreServer("127.0.0.1", "5");  // "Connect"
  }
}

TEST_F(RegionsTest, TheStartCheckAsksTheGatewayAndWatchesIt) {
  Serve();
  Begin();
  regions_->Staged.Regions = "Home@127.0.0.1:" + std::to_string(server_->Port());
  bool ready = false;
  StartCheck check({.State = [this] { return player_.Session.State(); },
                    .Connect =
                        [this] {
                          // The address is read at the moment of connecting, so it is the one the
                          // regions have chosen by then.
                          player_.Session.ConnectGateway(
                              server_address_.ServerHost,
                              static_cast<std::uint16_t>(std::stoi(server_address_.ServerPort)));
                        },
                    .Version = [] { return 235u; },
                    .Ready = [&] { return ready; },
                    .FilesBusy = [] { return false; },
                    .UpdateCalledOff = [] { return false; },
                    .ListsRead = [] { return true; },
                    .FormShown = [] { return true; },
                    .LoginRuns = [] { return false; }},
                   *regions_, server_address_, errors_);
  check.BeginStartCheck({});
  const auto frames = [&](const std::function<bool()>& come) {
    return Frames([&] {
      check.Tick(now_);
      return come();
    });
  };
  ASSERT_TRUE(frames([&] { return regions_->IsSettled(); }));
  // Settled regions aren't enough: as long as Ready says no, the check must not connect.
  EXPECT_EQ(player_.Session.State(), Disconnected);
  ready = true;
  ASSERT_TRUE(frames([&] { return check.IsDone(); }));
  EXPECT_EQ(player_.Session.State(), ReadyToLogin);

  // Read before the reset, since the server that knows it is about to go.
  const std::uint16_t port = server_->Port();
  server_.reset();
  ASSERT_TRUE(frames([&] { return player_.Session.State() == Closed; }));
  const double closed = now_;
  auto scenario = sample::Quiet();
  scenario.Port = port;
  Serve(scenario);
  ASSERT_TRUE(frames([&] { return player_.Session.State() == ReadyToLogin; }));
  // Measured on the keepers' clock. Ten seconds is also the bound in the table of
  // GatewayReconnectDue, 200 frames at 0.05.
  EXPECT_GE(now_ - closed, 10);
}

TEST_F(PracticeTest, ANewerAppIsDemandedOnceOnPhones) {
  // Demands build 58, and the app calls itself 1.4.57, so it is one short.
  const support::LocalWebHost host([](const std::string&) {
    return "HTTP/1.1 200 OK\r\n\r\n"
           R"({"minBuild":58,"link":"https://a.example/new"})";
  });
  for (const bool onPhone : {true, false}) {
    SCOPED_TRACE(onPhone);
    auto scenario = sample::Quiet();
    // A second demand, this time from the gateway at login. It mustn't stop the app or open a link
    // again.
    scenario.MinimumBuild = 60;
    scenario.BuildLink = "file:///etc/passwd";
    Serve(scenario);
    std::vector<std::string> opened;
    int stops = 0;
    AppUpdateCheck check({.FilesAddress = [&] { return host.Address("/"); },
                          .Version = [] { return std::string("1.4.57"); },
                          .OnPhone = [=] { return onPhone; },
                          .FilesOpen = [] { return true; },
                          .AtLogin = [] { return true; },
                          .Stop = [&] { ++stops; },
                          .OpenLink =
                              [&](const std::string& link) {
                                opened.push_back(link);
                                return true;
                              }});
    check.OnSession(player_.Session);
    // The file has to be read before the login, so that its demand is the first and its link the
    // one that is opened.
    ASSERT_TRUE(Until([&] {
      check.Tick(now_);
      return check.AppJsonTaken();
    }));
    ASSERT_TRUE(LogIn());
    EXPECT_EQ(check.UpdateBoxShown(), onPhone);
    // One stop in spite of two demands, and none at all away from a phone.
    EXPECT_EQ(stops, onPhone ? 1 : 0);
    if (onPhone) EXPECT_THAT(opened, ElementsAre("https://a.example/new"));
    player_.Session.Close();
  }
}

}  // namespace
}  // namespace login
