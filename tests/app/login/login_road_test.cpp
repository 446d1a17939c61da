#include "login_road.h"

namespace tests {
namespace {

using login::StartScreen;
using net::SessionState;

TEST_F(LoginRoad, LeadsThroughTheStyledScreens) {
  Begin();
  ASSERT_TRUE(ReachScreen(StartScreen::Login));
  Tap("list");
  ASSERT_TRUE(app_->Reach(SessionState::ReadyToLogin));
  ASSERT_TRUE(app_->Until([&] { return Screens().Panel().Servers.Shown; }));
  Photograph("servers");
  Tap({"shard", 0});
  Tap("select");
  Photograph("login");

  LogIn("anna");
  ASSERT_TRUE(app_->Reach(SessionState::CharacterSelection));
  ASSERT_TRUE(app_->Until([&] { return Stage().Characters().size() == 2; }));
  Frames(60);
  TapAt(On(1));
  EXPECT_EQ(Stage().Selected(), 1);
  Photograph("characters");
}

}  // namespace
}  // namespace tests
