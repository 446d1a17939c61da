#include "app/tornvale_app.h"

#include <gmock/gmock.h>
#include <thread>

#include "app/session_owner.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "login/error_line.h"
#include "net/records/characters.h"
#include "net/session/game_session.h"
#include "sample/server/practice_server.h"
#include "support/temporary_folder.h"
#include "world/entities/entity_manager.h"

namespace app {
namespace {

using enum net::SessionState;

class TornvaleAppTest : public testing::Test {
 protected:
  // The limit only keeps a broken test from hanging.
  bool Until(const std::function<bool()>& come) {
    const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!come()) {
      if (std::chrono::steady_clock::now() > limit) return false;
      engine_.StepFrame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
  }
  net::GameSession& Session() { return app_.Features.Get<SessionOwner>().Session(); }
  bool Reach(net::SessionState state) {
    return Until([&] { return Session().State() == state; });
  }

  tests::TemporaryFolder folder_;
  engine::Engine engine_{{.screen = engine::ScreenKind::None, .folder = folder_.Path()}};
  TornvaleApp& app_ = TornvaleApp::Boot(engine_);
};

TEST_F(TornvaleAppTest, StandsOnce) {
  EXPECT_EQ(&TornvaleApp::Boot(engine_), &app_);
  engine_.Objects().Clear();
  engine_.StepFrame();
  EXPECT_EQ(engine_.Objects().FindAll<TornvaleApp>().size(), 1u);
}

TEST_F(TornvaleAppTest, FollowsTheSessionIntoTheWorldAndBack) {
  const auto& errors = app_.Features.Get<login::ErrorLine>();
  const auto& owner = app_.Features.Get<SessionOwner>();
  sample::PracticeServer server({.Port = 0, .Crowd = 5, .LogoutSeconds = 0});
  Session().ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(Reach(ReadyToLogin));
  Session().Login("anna", "wrong", 64);
  ASSERT_TRUE(Until([&] { return !errors.ErrorText.empty(); }));
  EXPECT_EQ(errors.ErrorText, "Password entry has failed 1 out of 5 times.");
  ASSERT_TRUE(Reach(ReadyToLogin));

  Session().Login("anna", "anna", 64);
  ASSERT_TRUE(Reach(CharacterSelection));
  EXPECT_EQ(owner.Registry(), nullptr);
  Session().JoinGame("Aldis");
  ASSERT_TRUE(Until([&] { return owner.Registry() && owner.Registry()->Entities().size() >= 5; }));
  const auto* registry = owner.Registry();

  Session().Send(net::Logout{});
  ASSERT_TRUE(Until([&] { return Session().State() != InGame; }));
  EXPECT_TRUE(registry->Entities().empty());
}

}  // namespace
}  // namespace app
