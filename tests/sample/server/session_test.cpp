/*
 * Plays a session against a PracticeServer and checks what reaches the listeners, in which order
 * and when. A scenario holds the packets that the server sends on entry; the tests hang their
 * listeners on with Hear before Enter, so that none of these goes unheard, and Until then lets the
 * session work until a condition holds. Where time matters, the player gets a clock that reads
 * `now`, which stands still unless the test moves it.
 */
#include <gmock/gmock.h>

#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "support/player.h"

namespace sample {
namespace {

using namespace std::chrono_literals;
using testing::Contains;
using testing::ElementsAre;

// A server that turns its newcomers so many times.
Scenario Turning(int times) {
  auto scenario = Quiet();
  // The angle is the number of the turn, so listeners can check order and loss by it: Turning(3)
  // sends 0, 1, 2. It has 16 bits, so more than 65536 turns would begin again at 0.
  for (int i = 0; i < times; ++i)
    scenario.OnEntry.push_back(
        net::OpcodeTable::Game().Build(net::EntityTurned{1, static_cast<std::uint16_t>(i)}));
  return scenario;
}

TEST(SessionTest, SpendsNoMoreThanItsBudgetInOneFrame) {
  PracticeServer server(Turning(1'000));
  net::GameSession::Time now{};
  Player player([&] { return now; });
  std::vector<int> turns;
  player.Hear<net::EntityTurned>([&](const auto& turned) {
    turns.push_back(turned.Angle);
    // Each turn heard costs a made-up millisecond. This is how Pump's budget gets used up however
    // fast the machine is.
    now += 1ms;
  });
  std::size_t most = 0;
  ASSERT_TRUE(player.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(player.Until([&] {
    // The condition pumps once itself and counts what that one call brought; `most` keeps the
    // largest of these counts.
    auto before = turns.size();
    player.Session.Pump();
    most = std::max(most, turns.size() - before);
    return turns.size() == 1'000;
  }));
  EXPECT_LE(most, 25u);
  EXPECT_TRUE(std::is_sorted(turns.begin(), turns.end()));
}

TEST(SessionTest, HoldsTheAgentUntilTheWorldIsOpen) {
  // The hold ends in one of two ways, by being released or by lasting too long, and both must hand
  // over the same three turns in order.
  for (bool opened : {true, false}) {
    SCOPED_TRACE(opened);
    PracticeServer server(Turning(3));
    net::GameSession::Time now{};
    Player player([&] { return now; });
    player.Session.HoldAgentUntilWorld = true;
    std::vector<int> turns;
    player.Hear<net::EntityTurned>([&](const auto& turned) { turns.push_back(turned.Angle); });
    ASSERT_TRUE(player.Enter(server, "anna", "Aldis"));
    EXPECT_TRUE(player.Logged("Agent hold: packets wait for the world (0x3020, uid 100000)"));
    // Real time for the packets to arrive. The session's clock does not move meanwhile, so this
    // wait does not count towards the 30 s of the hold.
    std::this_thread::sleep_for(50ms);
    player.Session.Pump();
    EXPECT_TRUE(turns.empty());
    if (opened) {
      player.Session.ReleaseAgentHold();
    } else {
      now += 31s;
    }
    ASSERT_TRUE(player.Until([&] { return turns.size() == 3; }));
    EXPECT_THAT(turns, ElementsAre(0, 1, 2));
    EXPECT_EQ(player.Logged("Agent hold given up: held over 30 s"), !opened);
  }
}

TEST(SessionTest, AListenerMayFailOrCloseTheSession) {
  PracticeServer server(Turning(10));
  Player player;
  std::vector<int> turns;
  // This listener fails at every turn, and it was added first: the second one must still hear each
  // of them.
  player.Hear<net::EntityTurned>([](const auto&) { throw std::runtime_error("a fault"); });
  player.Hear<net::EntityTurned>([&](const auto& turned) {
    turns.push_back(turned.Angle);
    if (turned.Angle == 4) player.Session.Close();
  });
  ASSERT_TRUE(player.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(player.Reach(net::SessionState::Closed));
  // Closing at angle 4 leaves the turns 5 to 9 unheard, and one more Pump must not bring them.
  player.Session.Pump();
  EXPECT_THAT(turns, ElementsAre(0, 1, 2, 3, 4));
  // The log shows the body as it came, low bytes first: 01000000 is id 1 and 0300 is angle 3.
  EXPECT_THAT(player.Log, Contains("!! Failed to handle B024: a fault\n010000000300"));
  EXPECT_TRUE(player.Lost.empty());
}

TEST(SessionTest, SaysWhatItCannotUse) {
  auto scenario = Quiet();
  // The last line is a sound turn with angle 5. Hearing it shows that the four before it have been
  // dealt with and did not end the session.
  scenario.Read(
      "send B024 010000\n"      // cut short
      "send 0xB007 02 01 00\n"  // no longer expected
      "send B0AA 02 0b00\n"     // a refusal that nobody reads
      "send 3fff 00\n"          // unknown
      "send B024 01000000 0500");
  PracticeServer server(scenario);
  Player player;
  std::vector<int> turns, refused;
  player.Hear<net::EntityTurned>([&](const auto& turned) { turns.push_back(turned.Angle); });
  player.Hear<net::RequestRefused>([&](const auto& refusal) {
    refused = {refusal.Request, refusal.Category, refusal.Code};
  });
  ASSERT_TRUE(player.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(player.Until([&] { return !turns.empty(); }));
  EXPECT_THAT(player.Log, Contains("!! EntityTurned: UniqueId at byte 0: the body ends"));
  EXPECT_THAT(player.Log, Contains("!! CharacterAnswer: not expected in state InGame"));
  // The refusal B0AA is told under its request, 0x70AA, and its code 0b00 reads as 11.
  EXPECT_THAT(refused, ElementsAre(0x70AA, 1, 11));
}

TEST(SessionTest, StagedMessagesAreHeardWithoutAServer) {
  Player player;
  std::vector<int> turns;
  std::vector<std::string> asked;
  player.Hear<net::EntityTurned>([&](const auto& turned) { turns.push_back(turned.Angle); });
  // The listener has run when this returns: no Pump follows, and the state is still Disconnected.
  player.Session.InjectIncomingPacket(net::OpcodeTable::Game().Build(net::EntityTurned{1, 7}));
  EXPECT_THAT(turns, ElementsAre(7));

  EXPECT_FALSE(player.Session.Send(net::Stop{1}));
  EXPECT_THAT(player.Log, Contains("Stop not sent (state Disconnected)"));
  // With this hook set, the session counts as in the world and hands its requests to the hook, so
  // Send succeeds without a connection.
  player.Session.CaptureRequests = [&](const net::Packet& packet) {
    asked.push_back(packet.ToString());
  };
  EXPECT_TRUE(player.Session.IsInWorld());
  EXPECT_TRUE(player.Session.Send(net::Stop{1}));
  EXPECT_THAT(asked, ElementsAre("[0x7023] 2 bytes"));
}

}  // namespace
}  // namespace sample
