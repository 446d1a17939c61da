/*
 * Runs the whole app against a scripted phone and a practice server, and watches it through its
 * services, its session and its log. The tests cover what is taken over at the start from launch
 * words and stored values, the way into the world and back, and what happens while the player is
 * away. A test starts the tester first, then sets up a server if it needs one, and waits for a
 * state before it checks what depends on it. The last test needs no app and looks at a made-up
 * device address.
 */
#include "app/tornvale_app.h"

#include <gmock/gmock.h>

#include "app/start/client_identity.h"
#include "engine/core/clock.h"
#include "engine/core/scene.h"
#include "engine/phone/scripted_phone.h"
#include "login/error_line.h"
#include "login/login_settings.h"
#include "login/server_address.h"
#include "net/records/characters.h"
#include "net/session/client_identity.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "sample/server/practice_server.h"
#include "support/app_tester.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/world_settings.h"
#include "world/viewer/viewer_requests.h"

namespace app {
namespace {

using enum net::SessionState;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The port is left open, so a test has to ask the server which one it got. Without a logout
// countdown a restart goes through at once.
sample::Scenario Quiet(int crowd = 0) {
  sample::Scenario scenario;
  scenario.Port = 0;
  scenario.Crowd = crowd;
  scenario.LogoutSeconds = 0;
  return scenario;
}

TEST(TornvaleAppTest, StandsOnceAndOutlivesTheScene) {
  tests::AppTester tester;
  tester.Start();
  TornvaleApp& app = tester.App();
  // A second Boot on the same engine must hand back the app that stands already instead of
  // building another.
  EXPECT_EQ(&TornvaleApp::Boot(tester.Engine()), &app);
  // Clearing the scene takes its objects away; the app has to be the one that is found after the
  // next frame.
  tester.Engine().Objects().Clear();
  tester.Engine().StepFrame();
  EXPECT_EQ(tester.Engine().Objects().FindAll<TornvaleApp>(), std::vector{&app});
  const auto& server = tester.Get<login::ServerAddress>();
  EXPECT_EQ(server.ServerPort, "15779");
  EXPECT_EQ(server.UserName, "");
}

TEST(TornvaleAppTest, StartsWithWhatItWasGivenAndWhatOlderBuildsStored) {
  // Some of these words are faulty on purpose: "much" is no number, "abc" is no item, and
  // "-cutoff" stands last without a value. The checks below expect the settings behind them to
  // keep what they had.
  tests::AppTester tester({"-setoption",
                           "Bgm=12",
                           "-LoginFov",
                           "45",
                           "-SphereMap",
                           "-pose",
                           "168,98,960,0,960,0,0,0",
                           "-equip",
                           "3637+7,abc,3640",
                           "-time",
                           "0.25",
                           "-autolist",
                           "fake",
                           "-model",
                           "1907",
                           "-dungeon",
                           "cave",
                           "-shadowamt",
                           "much",
                           "-clientversion",
                           "7",
                           "-lang",
                           "11",
                           "-cutoff"});
  // Fills the store as an older build left it, before the app reads it.
  tester.Start([](engine::Engine& engine) {
    engine.Stored().SetText("vardel_options", R"({"Bgm":44,"Effects":7,"GraphicsLevel":5})");
    engine.Stored().SetText("host", "game.example");
    engine.Stored().SetNumber("port", 1234);
  });
  // The launch word wins over the stored 44, while Effects, which no word names, keeps the stored
  // 7.
  EXPECT_EQ(tester.Get<options::OptionsStore>().Current().Bgm, 12);
  EXPECT_EQ(tester.Get<options::OptionsStore>().Current().Effects, 7);
  EXPECT_THAT(tester.Log(), Contains("-setoption Bgm = 12"));
  EXPECT_THAT(tester.Log(), Contains(HasSubstr("options loaded: bgm 12 fx 7")));
  EXPECT_EQ(tester.Get<login::ServerAddress>().ServerHost, "game.example");
  EXPECT_EQ(tester.Get<login::ServerAddress>().ServerPort, "1234");

  const auto& login = tester.Get<login::LoginSettings>();
  EXPECT_EQ(login.FieldOfView, 45);
  EXPECT_TRUE(login.PreviewShards);
  const auto& world = tester.Get<world::WorldSettings>();
  EXPECT_EQ(world.TimeOfDay, 0.25f);
  EXPECT_TRUE(world.TimeFixedLocally);
  EXPECT_EQ(world.ShadowAmount, 0.6f);
  EXPECT_FALSE(tester.Get<world::BodySettings>().SphereMap);
  EXPECT_EQ(tester.Get<world::BodySettings>().Cutoff, 0.03f);
  const auto& viewer = tester.Get<world::ViewerRequests>();
  EXPECT_EQ(viewer.PendingWorldPos, engine::Vec2(6432, 1248));
  EXPECT_EQ(viewer.PendingModelId, 1907u);
  // "abc" is dropped from both lists, so they stay in step: 3637 goes with plus 7, and 3640, which
  // names no plus, with 0.
  EXPECT_THAT(viewer.PendingEquipIds, ElementsAre(3637, 3640));
  EXPECT_THAT(viewer.PendingEquipPluses, ElementsAre(7, 0));
  EXPECT_EQ(tester.Session().Settings.ClientVersion, 7u);

  // After another start the old entry is gone and the 7 is still there, so the values must be kept
  // elsewhere before the old entry is removed.
  tester.Start();
  EXPECT_EQ(tester.Get<options::OptionsStore>().Current().Effects, 7);
  EXPECT_FALSE(tester.Engine().Stored().Has("vardel_options"));
}

TEST(TornvaleAppTest, FollowsTheSessionIntoTheWorldAndBack) {
  tests::AppTester tester;
  tester.Start();
  const auto& errors = tester.Get<login::ErrorLine>();
  const auto& owner = tester.Get<SessionOwner>();
  const sample::PracticeServer server(Quiet(5));
  net::GameSession& session = tester.Session();
  session.ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(tester.Reach(ReadyToLogin));
  // A refused password must leave the connection usable: the session comes back to ReadyToLogin
  // without a new ConnectGateway.
  session.Login("anna", "wrong", 64);
  ASSERT_TRUE(tester.Until([&] { return !errors.ErrorText.empty(); }));
  EXPECT_EQ(errors.ErrorText, "Password entry has failed 1 out of 5 times.");
  ASSERT_TRUE(tester.Reach(ReadyToLogin));

  // Taken before the first entry and compared inside the loop: the registry is emptied between two
  // visits, not replaced, so whoever holds a pointer to it can keep it.
  const world::EntityManager* registry = owner.Registry();
  for (int entry = 0; entry < 2; ++entry) {
    ASSERT_TRUE(tester.EnterWorld(server.Port(), "anna", "Aldis"));
    ASSERT_TRUE(tester.Until([&] { return owner.Registry()->Spawns.PendingSpawns.size() >= 5; }));
    EXPECT_EQ(registry, owner.Registry());
    session.Send(net::Logout{net::LogoutMode::Restart});
    ASSERT_TRUE(tester.Until([&] { return session.State() != InGame; }));
    // Leaving the world must also drop the spawns that were still waiting, or the second round
    // would begin with those of the first.
    EXPECT_TRUE(registry->Spawns.PendingSpawns.empty());
  }
  EXPECT_EQ(tester.Engine().Objects().FindAll<world::EntityManager>().size(), 1u);
}

struct Forgetful {
  int Others = 0;
  void OnOtherCharacter() { ++Others; }
};

TEST(TornvaleAppTest, FeaturesForgetOnlyWhatWasAnotherCharacters) {
  tests::AppTester tester({}, [](TornvaleApp& app) { app.Features.Make<Forgetful>("forgetful"); });
  tester.Start();
  const sample::PracticeServer server(Quiet());
  // The numbers are running totals. The first entry and the return of the same character add
  // nothing; Mirelle makes it 1, and Aldis after her makes it 2.
  const std::pair<const char*, int> entries[] = {
      {"Aldis", 0}, {"Aldis", 0}, {"Mirelle", 1}, {"Aldis", 2}};
  for (const auto& [name, others] : entries) {
    ASSERT_TRUE(tester.EnterWorld(server.Port(), "anna", name));
    EXPECT_EQ(tester.Get<Forgetful>().Others, others);
    tester.Session().Send(net::Logout{net::LogoutMode::Restart});
    ASSERT_TRUE(tester.Until([&] { return tester.Session().State() != InGame; }));
  }
}

TEST(TornvaleAppTest, ASecondSessionSilencesTheFirst) {
  tests::AppTester tester;
  tester.Start();
  auto& owner = tester.Get<SessionOwner>();
  owner.CreateGameSession();
  tester.Session().Log("once");
  // The new session has to take the place of the old one in the log; a line that came through both
  // would be counted twice.
  EXPECT_THAT(tester.Log(), Contains("once").Times(1));
}

TEST(TornvaleAppTest, KeepsTheConnectionWhileThePlayerIsAway) {
  tests::AppTester tester;
  tester.Start(
      [](engine::Engine& engine) { engine.PhoneScript().Answers.Identity.OnPhone = true; });
  const sample::PracticeServer server(Quiet());
  ASSERT_TRUE(tester.EnterWorld(server.Port(), "anna", "Aldis"));
  engine::ScriptedPhone& phone = tester.Engine().PhoneScript();
  ASSERT_TRUE(tester.Until([&] { return phone.Requests().Service.has_value(); }));
  EXPECT_EQ(phone.Requests().Service->Text, "Aldis - Online");

  // The pause is compared with the whole log below, so what was written on the way into the world
  // has to go first.
  engine::ShownLog().LogLines.clear();
  phone.Pause(true);
  tester.Engine().StepFrame();
  phone.Pause(false);
  // A second return without a pause between them must not write another line about coming back.
  phone.Pause(false);
  tester.Engine().StepFrame();
  auto lines = tester.Log();
  // How fast the frames go is the machine's matter.
  std::erase_if(lines, [](const auto& line) { return line.starts_with("Frame pacing"); });
  EXPECT_THAT(lines,
              ElementsAre("App in the background (InGame): the connection keeps itself alive",
                          "Background steps on (session)",
                          testing::StartsWith("App back after 0 s (InGame, ")));
  phone.Focus(false);
  tester.Engine().Quit();
  // A frame after Quit reports that there is nothing more to run, and by then the session is
  // closed and the phone's service is given up.
  EXPECT_FALSE(tester.Engine().StepFrame());
  EXPECT_EQ(tester.Session().State(), Closed);
  EXPECT_FALSE(phone.Requests().Service);
}

TEST(TornvaleAppTest, KnowsHowLongThePlayerWasAway) {
  tests::AppTester tester;
  tester.Start();
  engine::ScriptedPhone& phone = tester.Engine().PhoneScript();
  // The pause lasts from 0.1 to 1.2, which is 1.1 seconds, enough that the log may not say 0 s.
  // Run comes back because the script quits at 1.3.
  const double now = tester.Engine().Time().RealTime();
  phone.At(now + 0.1, [](auto& it) { it.Pause(true); });
  phone.At(now + 1.2, [](auto& it) { it.Pause(false); });
  phone.At(now + 1.3, [](auto& it) { it.Quit(0); });
  tester.Engine().Run();
  EXPECT_THAT(tester.Log(), Contains(HasSubstr("App back after ")));
  EXPECT_THAT(tester.Log(), Not(Contains(HasSubstr("App back after 0 s"))));
}

TEST(ClientIdentityTest, MakesAnAddressThatIsMarkedAsMadeUp) {
  const auto mac = net::MakeDeviceMac("a device");
  EXPECT_EQ(mac, net::MakeDeviceMac("a device"));
  EXPECT_NE(mac, net::MakeDeviceMac("another"));
  // In a network address the lowest bit of the first byte marks a group and the next one a locally
  // given address. Masked with 3 the byte must give 2: no group, and not a maker's number.
  EXPECT_EQ(mac[0] & std::byte{3}, std::byte{2});
}

}  // namespace
}  // namespace app
