/*
 * Plays a recall through from the caller's command to the place where Aldis ends up. The practice
 * command makes the caller ask, Aldis answers over his own session with the very record he was
 * sent, and the clock is then moved on to see whether he was brought. Subscriptions count or list
 * what his session is told of the start and the end.
 */
#include <gtest/gtest.h>

#include "net/records/actions.h"
#include "net/records/chat.h"
#include "net/records/messages.h"
#include "net/records/server_questions.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "table_for_two.h"

namespace realm {
namespace {

using namespace std::chrono_literals;

TEST(Recalls, WhoeverAgreesIsBroughtToTheOneWhoCalls) {
  TableForTwo game;
  net::SpawnRecord shown = MadeUpPlayer("Isolde");
  // 900 aside is far beyond the 50 that isThere allows, so he can't pass for brought before he is.
  shown.Position = Aside(game.Aldis.One.State.Position, 900, 0);
  const PracticeCharacter& caller = game.World.Use<StandIns>().Come(shown);
  net::GuildRecallRecord asked;
  int started = 0, ended = 0;
  net::GameSession& session = game.Aldis.Session;
  const engine::Subscription heard[] = {
      session.On<net::RecallAsked>([&](const auto& recall) { asked = recall; }),
      session.On<net::RecallStarted>([&](const auto&) { ++started; }),
      session.On<net::RecallEnded>([&](const auto&) { ++ended; })};
  const auto call = [&] {
    EXPECT_TRUE(game.World.Obeys(*game.Aldis.One.Player, "!as Isolde recall Aldis 5"));
    game.Answer();
  };
  // Without a Body there is no place to measure, so that is asked first.
  const auto isThere = [&] {
    return game.Aldis.One.Body && Distance(game.Aldis.One.Body->Walk.At(game.World.Now()),
                                           caller.Body->Walk.At(game.World.Now())) < 50;
  };
  call();
  game.Send(game.Aldis, net::AnswerRecall{asked, false});
  game.Pass(6s);
  EXPECT_EQ(started, 0);
  call();
  game.Send(game.Aldis, net::AnswerRecall{asked, true});
  game.Pass(3s);
  // Three seconds before and three after make the same six that bring him in the accepted call
  // below, so it is the cancelling that keeps him here.
  game.Send(game.Aldis, net::CancelAction{});
  game.Pass(3s);
  EXPECT_FALSE(isThere()) << "he has called it off";
  EXPECT_EQ(started, 1);
  call();
  game.Send(game.Aldis, net::AnswerRecall{asked, true});
  game.Pass(6s);
  game.Answer();
  EXPECT_TRUE(isThere());
  EXPECT_EQ(started, 2);
  EXPECT_EQ(ended, 2) << "of the refused one nothing was left";
}

TEST(Recalls, WhoHasCalledAndLeavesHoldsNobody) {
  TableForTwo game;
  game.World.Obeys(*game.Aldis.One.Player, "!as Mirelle recall Aldis 10");
  net::GuildRecallRecord asked;
  std::vector<std::string> heard;
  const engine::Subscription hears[] = {
      game.Aldis.Session.On<net::RecallAsked>([&](const auto& recall) { asked = recall; }),
      game.Aldis.Session.On<net::RecallEnded>([&](const auto&) { heard.emplace_back("ended"); }),
      game.Aldis.Session.On<net::SystemText>(
          [&](const auto& text) { heard.push_back(text.Argument); })};
  game.Answer();
  game.Send(game.Aldis, net::AnswerRecall{asked, true});
  game.World.EndGame(*game.Mirelle.One.Player);
  game.Answer();
  // The whole list is compared, so the order counts as well: first the end of the recall, then the
  // text that names her.
  EXPECT_EQ(heard, (std::vector<std::string>{"ended", "Mirelle"}));
}

}  // namespace
}  // namespace realm
