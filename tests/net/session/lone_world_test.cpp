/*
 * Runs a game session that has no server: handlers given to Answer react to sent requests by
 * raising the records a server would send. Requests and timed calls wait for Pump, so a test sends
 * or schedules, moves the clock by hand where time matters, pumps, and then looks at what the
 * listeners collected. EnterAlone begins such a world; entering again or closing drops what still
 * waits.
 */
#include <gmock/gmock.h>

#include "net/records/actions.h"
#include "net/records/chat.h"
#include "net/records/item_use.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace net {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;

// A world without a server, in which somebody answers in its place.
class LoneWorldTest : public testing::Test {
 protected:
  LoneWorldTest() {
    heard_.push_back(session_.On<SessionLogLine>(
        [this](const SessionLogLine& line) { log_.push_back(line.Text); }));
    session_.Answer<SendChat>([this](const SendChat& said) {
      session_.Raise(ChatSent{{}, said.Kind, said.Receiver, said.Text});
    });
    heard_.push_back(
        session_.On<ChatSent>([this](const ChatSent& sent) { echoes_.push_back(sent.Text); }));
  }
  bool Say(const char* text) { return session_.Send(SendChat{.Text = text}); }
  void Enter() {
    OwnCharacterState own;
    own.Name = "Anna";
    session_.EnterAlone(own);
  }

  // Stands before the session, whose clock reads it, and moves only when a test adds to it.
  GameSession::Time now_{};
  GameSession session_{{}, [this] { return now_; }};
  std::vector<engine::Subscription> heard_;
  std::vector<std::string> log_, echoes_;
};

TEST_F(LoneWorldTest, ARequestIsAnsweredWithTheNextPump) {
  Enter();
  EXPECT_TRUE(session_.IsInWorld());
  EXPECT_FALSE(session_.IsOnline());
  // This listener sends from inside a pump. The new request has to wait for the next pump, so the
  // first one yields "hello" alone.
  const auto again = session_.On<ChatSent>([this](const ChatSent& sent) {
    if (sent.Text == "hello") Say("and again");
  });
  EXPECT_TRUE(Say("hello"));
  EXPECT_THAT(echoes_, ElementsAre()) << "an answer takes its time";
  session_.Pump();
  EXPECT_THAT(echoes_, ElementsAre("hello"));
  session_.Pump();
  EXPECT_THAT(echoes_, ElementsAre("hello", "and again"));
  // A request type takes one answer; a second one for SendChat throws instead of replacing the
  // first.
  EXPECT_THROW(session_.Answer<SendChat>([](const SendChat&) {}), std::logic_error);
}

TEST_F(LoneWorldTest, TheOwnStateHasChangedWhenAnAnswerIsHeard) {
  OwnCharacterState own;
  own.Inventory = {{.Slot = 13, .RefId = 7, .Count = 3}};
  session_.Answer<UseItem>([this](const UseItem& wish) {
    session_.Raise(ItemUsed{{}, wish.Slot, 2});
  });
  int left = 0;
  // Reads the session's state and not the record, so 2 instead of 3 proves that the state was
  // changed before the listeners were told.
  heard_.push_back(session_.On<ItemUsed>(
      [&](const ItemUsed&) { left = session_.OwnCharacter().Inventory[0].Count; }));
  session_.EnterAlone(own);
  session_.Send(UseItem{13, 0});
  session_.Pump();
  EXPECT_EQ(left, 2);
}

TEST_F(LoneWorldTest, WhatNobodyAnswersIsToldOnce) {
  Enter();
  log_.clear();
  for (int i = 0; i < 3; ++i) {
    EXPECT_TRUE(session_.Send(Berserk{}));
    session_.Pump();
  }
  EXPECT_THAT(log_, ElementsAre("Nobody answers Berserk without a server"));
}

TEST_F(LoneWorldTest, NobodyAnswersForAServerThatIsAwayOrAtAGate) {
  session_.SetState(SessionState::InGame);  // of a server whose connection is gone
  EXPECT_FALSE(Say("is anybody there?"));
  session_.Pump();
  Enter();
  // While the world loads, the request is kept but not answered; the first pump after InGame
  // delivers it.
  session_.SetState(SessionState::LoadingWorld);
  Say("at the gate");
  session_.Pump();
  EXPECT_THAT(echoes_, ElementsAre());
  session_.SetState(SessionState::InGame);
  session_.Pump();
  EXPECT_THAT(echoes_, ElementsAre("at the gate"));
}

TEST_F(LoneWorldTest, WhatStillComesEndsWithItsWorld) {
  std::string came;
  const auto later = [&](std::chrono::milliseconds wait, char name) {
    session_.After(wait, [&came, name] { came += name; });
  };
  Enter();
  later(2s, 'b');
  later(1s, 'a');
  session_.Pump();
  now_ += 1s;
  session_.Pump();
  EXPECT_EQ(came, "a");
  Say("too late");
  // Entering anew drops both 'b', due at 2 s, and the unanswered "too late", so five more seconds
  // bring nothing.
  Enter();
  now_ += 5s;
  session_.Pump();
  EXPECT_EQ(came, "a");
  EXPECT_THAT(echoes_, ElementsAre());
  later(0s, 'c');
  // Calls due at the same time run in the order they were scheduled: 'c' comes, then the world
  // closes, and 'd' is dropped within the same pump.
  session_.After(0s, [&] { session_.Close(); });
  later(0s, 'd');
  session_.Pump();
  EXPECT_EQ(came, "ac");
  EXPECT_FALSE(session_.IsInWorld());
}

}  // namespace
}  // namespace net
