/*
 * Puts questions from the server before the player and checks how they are confirmed, run out and
 * are asked again, with a realm held inside the test. Show goes frame by frame: the questions
 * tick, the screen is drawn, then the realm answers, so a confirmed box is answered while Show
 * runs. The recall test skips that path, raises its messages on the session by hand and steps a
 * casting bar itself.
 */
#include "features/players/server_questions.h"

#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "hud/panels/casting/casting_bar.h"
#include "net/session/game_session.h"
#include "realm/life/health.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

class ServerQuestionsTest : public tests::HudScreen {
 protected:
  ServerQuestionsTest() {
    // Both listen before the realm is joined to the session, so nothing it raises on joining goes
    // unheard.
    questions_.OnSession(session_);
    server_.OnSession(session_);
    realm_.emplace(session_, Own);
  }
  void Show(double seconds) {
    for (double shown = 0; shown < seconds; shown += FrameTime) {
      questions_.Tick(engine_.Time().RealTime());
      Frames(1);
      realm_->Answer();
    }
  }

  net::GameSession session_;
  GameMessages messages_{data_, hud_};
  PeopleInView people_{data_};
  PlayerQuestions questions_{hud_, messages_, people_};
  ServerQuestions server_{messages_, questions_, engine_.Time()};
  std::optional<tests::LoneSession> realm_;
};

TEST_F(ServerQuestionsTest, TheDeadAreAskedAgainForAsLongAsTheServerWaits) {
  realm::Realm& world = realm_->Realm.World;
  realm::Client& player = *realm_->Realm.Player();
  const std::uint16_t before = player.Character->State.Position.Region;
  world.Use<realm::Health>().Kill(*player.Body);
  ASSERT_TRUE(world.Obeys(player, "!instance"));
  Show(4);
  ASSERT_TRUE(hud_.Questions.IsOpen());
  hud_.Questions.ConfirmBox();
  ASSERT_TRUE(hud_.Questions.IsOpen()) << "he can't go there yet";
  Show(0.1);
  // Some 4.1 seconds have passed since the order, and the confirm in between must not have given
  // him fresh time.
  EXPECT_LT(hud_.Questions.Shown().SecondsLeft, 6.5);
  Show(7);
  EXPECT_FALSE(hud_.Questions.IsOpen());

  world.Use<realm::Health>().Raise(*player.Body);
  world.Obeys(player, "!instance");
  Show(0.5);
  hud_.Questions.ConfirmBox();
  Show(0.5);
  EXPECT_NE(player.Character->State.Position.Region, before);
}

TEST_F(ServerQuestionsTest, ARecallEndsItsOwnBarAlone) {
  hud::CastingBar bar("Casting", hud_);
  // Its address alone matters: the bar knows by it whose reading it shows.
  const int scroll = 0;
  hud_.Casting = bar;
  server_.OnHud(hud_);
  bar.Show(&scroll, "Return scroll", std::chrono::seconds(5));
  session_.Raise(net::RecallAsked{{1, 2, 10}});
  session_.Raise(net::RecallEnded());
  EXPECT_TRUE(bar.Shows(&scroll)) << "he has refused, and reads on";
  session_.Raise(net::RecallAsked{{2, 2, 3}});
  session_.Raise(net::RecallStarted());
  bar.Step(1);
  // These are clock readings, not lengths: from 1 to 4.5 is 3.5 seconds, short of the scroll's
  // five, while lengths would add up to 5.5 and end the scroll too.
  bar.Step(4.5);
  EXPECT_FALSE(bar.Shows(&server_));
  EXPECT_TRUE(bar.Shows(&scroll)) << "it lasts longer";
}

}  // namespace
}  // namespace features
