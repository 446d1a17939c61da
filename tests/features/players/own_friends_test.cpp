/*
 * Checks that answers to friend requests he has sent don't take away the question about a request
 * that somebody sent him. The test raises the answers on the session by hand and looks at whether
 * the question is still asked.
 */
#include "features/players/own_friends.h"

#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

class OwnFriendsTest : public tests::HudScreen {
 protected:
  // Both listen before the realm joins the session, so that they miss nothing it may say on
  // joining.
  OwnFriendsTest() {
    questions_.OnHud(hud_);
    questions_.OnSession(session_);
    friends_.OnSession(session_);
    realm_.emplace(session_, Own);
  }

  net::GameSession session_;
  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  GameMessages messages_{data_, hud_};
  PeopleInView people_{data_};
  PlayerQuestions questions_{hud_, messages_, people_};
  Chat talks_{hud_, messages_, options_, engine_.Time(), folder_.Path()};
  OwnFriends friends_{{hud_, talks_, messages_, options_, people_, questions_}};
  // Declared last and so destroyed first, while the session it was given still exists.
  std::optional<tests::LoneSession> realm_;
};

TEST_F(OwnFriendsTest, WhatComesOfHisRequestsLeavesHersAlone) {
  using Answer = net::FriendRequestResult::Answer;
  hud_.Friends->Open = true;
  session_.Raise(net::FriendRequested{1, 1, "Isolde"});
  ASSERT_TRUE(questions_.IsAsked(net::InvitationKind::Friend));
  EXPECT_TRUE(hud_.Friends->Open) << "he may be busy there";
  // Two requests of his own are open now, so they use up the next two answers: the failure goes to
  // one, the cancelling to the other.
  friends_.SendFriendRequest("Edda");
  friends_.SendFriendRequest("Nobody");
  session_.Raise(net::FriendFailed{net::NobodyToBefriend});
  session_.Raise(net::FriendRequestResult{Answer::Cancelled});  // of the other one
  EXPECT_TRUE(questions_.IsAsked(net::InvitationKind::Friend));
  // With none of his own left, the same answer can only mean hers.
  session_.Raise(net::FriendRequestResult{Answer::Cancelled});
  EXPECT_FALSE(questions_.IsAsked(net::InvitationKind::Friend)) << "he asks nobody himself";
}

}  // namespace
}  // namespace features
