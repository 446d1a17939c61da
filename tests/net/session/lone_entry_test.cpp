#include <gmock/gmock.h>

#include "net/connection/line.h"
#include "net/records/characters.h"
#include "net/records/chat.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace net {
namespace {

using testing::ElementsAre;

// A world without a server, whose answers the test gives at the line's other end.
class LoneEntryTest : public testing::Test {
 protected:
  std::shared_ptr<Line> Enter() {
    auto [inside, outside] = JoinedLines();
    session_.EnterAlone(outside, "Anna");
    return inside;
  }
  std::vector<std::string> Asked(Line& line) {
    std::vector<std::string> names;
    while (const auto packet = line.TryTakeReceived())
      names.emplace_back(OpcodeTable::Game().FindRequest(ServerKind::Agent, *packet)->Name);
    return names;
  }
  template <class Message>
  void Say(Line& line, const Message& message) {
    line.Send(OpcodeTable::Game().Build(message));
  }
  void LetIn(Line& line) {
    OwnCharacterReceived own;
    own.Name = "Anna";
    own.PositionValid = true;
    Say(line, JoinAnswer{});
    Say(line, own);
    Say(line, OwnIdReceived{7});
    session_.Pump();
  }
  GameSession session_;
};

TEST_F(LoneEntryTest, ItIsTheRoadOfEveryLogin) {
  const auto realm = Enter();
  EXPECT_EQ(session_.State(), SessionState::JoiningGame);
  EXPECT_THAT(Asked(*realm), ElementsAre("JoinGame"));
  LetIn(*realm);
  EXPECT_THAT(Asked(*realm), ElementsAre("WorldReady", "EnterDone"));
  EXPECT_TRUE(session_.IsInWorld() && session_.IsAlone());
  EXPECT_FALSE(session_.IsOnline());
  EXPECT_EQ(session_.OwnCharacter().Name, "Anna");
  EXPECT_TRUE(session_.Send(SendChat{.Text = "hello"}));
  EXPECT_THAT(Asked(*realm), ElementsAre("SendChat"));
}

TEST_F(LoneEntryTest, WhoeverSpeaksIntoALineThatALoginHasCutIsHeardByNobody) {
  const auto before = Enter();
  LetIn(*before);
  const auto after = Enter();
  EXPECT_TRUE(before->CloseReason());
  LetIn(*before);
  EXPECT_EQ(session_.State(), SessionState::JoiningGame);
  LetIn(*after);
  EXPECT_TRUE(session_.IsInWorld());
  session_.ConnectGateway("127.0.0.1", 1);
  EXPECT_FALSE(session_.IsAlone());
  EXPECT_TRUE(after->CloseReason());
}

TEST_F(LoneEntryTest, ARealmThatLeavesEndsTheSessionOnceAllIsRead) {
  int lost = 0;
  const auto hears = session_.On<SessionLost>([&lost](const auto&) { ++lost; });
  auto realm = Enter();
  Say(*realm, JoinAnswer{});
  realm.reset();
  session_.Pump();
  EXPECT_EQ(lost, 1);
  EXPECT_EQ(session_.State(), SessionState::Closed);
}

}  // namespace
}  // namespace net
