/*
 * Checks game connections and the limit on how fast they send. The first two tests give
 * SendRateWindow and HeldPackets made-up times, so they can look at exact milliseconds. The others
 * join two GameConnection ends over a local socket, or set one against a bare socket. The
 * connections move on their own, so results are awaited with Until instead of being read at once.
 */
#include "net/connection/game_connection.h"

#include <gmock/gmock.h>
#include <numeric>
#include <thread>

#include "support/until.h"

namespace net {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;

bool Until(const std::function<bool()>& come) {
  return tests::Until(come, [] {});
}

// Both ends of a connection over a real socket.
struct Pair {
  explicit Pair(ConnectionRules rules) : Client("Gateway", rules) {
    Client.Connect("localhost", Listener.Port(), 8s);
    Server.emplace("Client", ConnectionRules{});
    Server->Serve(Listener.Accept().value(), SecurityFlags::FromByte(0x0E));
  }
  // What has come to one end, by opcode.
  static std::vector<int> Take(GameConnection& from, std::size_t count) {
    std::vector<int> opcodes;
    // Each try empties the whole queue, so the list can be longer than count. Callers compare the
    // opcodes themselves, which also shows when too few came.
    Until([&] {
      while (auto packet = from.TryTakeReceived()) opcodes.push_back(packet->Opcode());
      return opcodes.size() >= count;
    });
    return opcodes;
  }

  engine::TcpListener Listener;
  GameConnection Client;
  // Optional because it is built after the client has begun to connect, and so that a test can end
  // this side alone with reset().
  std::optional<GameConnection> Server;
};

// The window slides instead of starting anew each second. 999 is refused because 0, 10 and 500
// still count; at 1000 the first has just left, and 1001 must wait until 10 leaves at 1010.
// Refused tries take no place.
TEST(SendRateWindowTest, LetsSoManyGoInAnySecond) {
  SendRateWindow window(3);
  SendRateWindow::Time start{};
  std::vector<int> went;
  for (int at : {0, 10, 500, 999, 1000, 1001, 1010, 1499, 1500, 2000})
    if (window.TryTake(start + std::chrono::milliseconds(at))) went.push_back(at);
  EXPECT_THAT(went, ElementsAre(0, 10, 500, 1000, 1010, 1500, 2000));
}

TEST(HeldPacketsTest, LeaveInOrderAndNoMoreThanTheLimitInASecond) {
  std::vector<std::string> lines;
  HeldPackets held("Gateway", 40, [&](std::string line) { lines.push_back(std::move(line)); });
  const HeldPackets::Time start{};
  std::vector<int> went;
  const auto letGo = [&](int at) {
    while (auto packet = held.Next(start + std::chrono::milliseconds(at)))
      went.push_back(packet->Opcode());
    return went.size();
  };
  // Two more than the limit: 40 leave at 0 and the other two a full second later. letGo returns
  // the running total, hence 40, 40 and 42. The line names the first packet held back, 0x7100 + 40
  // = 0x7128, and comes once, not for each packet.
  for (int i = 0; i < 42; ++i) held.Add(Packet(static_cast<std::uint16_t>(0x7100 + i)));
  EXPECT_EQ(letGo(0), 40u);
  EXPECT_EQ(held.NextFree(), start + 1s);
  EXPECT_EQ(letGo(999), 40u);
  EXPECT_EQ(letGo(1000), 42u);
  EXPECT_FALSE(held.NextFree());
  EXPECT_TRUE(std::is_sorted(went.begin(), went.end()));
  EXPECT_THAT(lines, ElementsAre("Gateway: over 40 packets in one second, holding from 0x7128"));

  lines.clear();
  // With 1024 already waiting, the newest packet is dropped and the older ones stay: 0x7000 + 1024
  // = 0x7400.
  for (int i = 0; i < 1'025; ++i) held.Add(Packet(static_cast<std::uint16_t>(0x7000 + i)));
  EXPECT_THAT(lines, ElementsAre("Gateway: more than 1024 packets held, 0x7400 dropped"));
}

TEST(GameConnectionTest, SendsWhatItHeldInOrder) {
  // 41 packets are more than the 40 allowed in a second, so the end of the row has to be held and
  // must still arrive behind the rest.
  Pair pair({40, 0ms});
  std::vector<int> opcodes(41);
  std::iota(opcodes.begin(), opcodes.end(), 0x7100);
  for (int opcode : opcodes) pair.Client.Send(Packet(static_cast<std::uint16_t>(opcode)));
  // The client sends its Identity packet before the test's own, so it leads both what arrives and
  // what is noted as sent.
  opcodes.insert(opcodes.begin(), Identity::Opcode);
  EXPECT_EQ(Pair::Take(*pair.Server, opcodes.size()), opcodes);
  // The peer may have them before this side has noted that they went.
  std::vector<int> sent;
  EXPECT_TRUE(Until([&] {
    for (auto opcode : pair.Client.TakeSentOpcodes()) sent.push_back(opcode);
    return sent == opcodes;
  }));
}

TEST(GameConnectionTest, CarriesLongBodiesBothWays) {
  Pair pair({});
  Packet packet(0x7001, false, true);
  // 31 is odd, so 256 bytes in a row are all different; a lost or misplaced piece would show in
  // the comparison.
  for (int i = 0; i < 10'000; ++i) packet.WriteUInt8(static_cast<std::uint8_t>(i * 31));
  pair.Client.Send(packet);
  pair.Server->Send(packet);
  for (auto* end : {&pair.Client, &*pair.Server}) {
    // Other packets may come first, so the loop goes on until the massive one is the last
    // received.
    std::optional<Packet> last;
    ASSERT_TRUE(Until([&] {
      while (auto received = end->TryTakeReceived()) last = std::move(received);
      return last && last->Massive();
    }));
    EXPECT_EQ(last->GetBytes(), packet.GetBytes());
  }
}

TEST(GameConnectionTest, KeepsAnIdleConnectionAlive) {
  Pair pair({40, 20ms});
  // A superset, since more keep-alive packets may have come by the time the queue is emptied.
  EXPECT_THAT(Pair::Take(*pair.Server, 4), testing::IsSupersetOf({0x2001, 0x2002, 0x2002, 0x2002}));
}

TEST(GameConnectionTest, SendsAndEndsAtOnceWhileItGathers) {
  Pair pair({});
  // This also takes the client's first packet out of the queue, so that the exact lists below hold
  // just what the test sends.
  ASSERT_TRUE(Until([&] { return pair.Client.Connected() && pair.Server->TryTakeReceived(); }));
  pair.Client.GatherFor(1h);
  pair.Server->Send(Packet(0x3001));
  std::this_thread::sleep_for(50ms);  // by now it gathers
  EXPECT_FALSE(pair.Client.TryTakeReceived());
  // Sending must wake the gathering client, or both this packet and the waiting 0x3001 would be
  // stuck for the hour.
  pair.Client.Send(Packet(0x7001));
  EXPECT_THAT(Pair::Take(*pair.Server, 1), ElementsAre(0x7001));
  EXPECT_THAT(Pair::Take(pair.Client, 1), ElementsAre(0x3001)) << "woken, it looks";
}

TEST(GameConnectionTest, SaysWhyItEndedBehindTheLastPacket) {
  Pair pair({});
  ASSERT_TRUE(Until([&] { return pair.Client.Connected() && pair.Server->TryTakeReceived(); }));
  pair.Server->Send(Packet(0x300A));
  // Ends the server right after its Send. The packet must still go out, and the client must keep
  // it for reading even after it knows the connection is closed.
  pair.Server.reset();
  ASSERT_TRUE(Until([&] { return pair.Client.CloseReason().has_value(); }));
  EXPECT_EQ(pair.Client.CloseReason(), "Server closed the connection");
  EXPECT_THAT(Pair::Take(pair.Client, 1), ElementsAre(0x300A));

  // The listener is gone by the end of this statement, which leaves a port where nobody listens.
  auto closedPort = engine::TcpListener().Port();
  GameConnection refused("Gateway", {});
  refused.Connect("127.0.0.1", closedPort, 8s);
  ASSERT_TRUE(Until([&] { return refused.CloseReason().has_value(); }));
  EXPECT_THAT(*refused.CloseReason(), testing::StartsWith("Network error: "));
}

TEST(GameConnectionTest, ASilentPeerNeverStallsTheSender) {
  // The peer accepts and never reads: the socket's buffers fill up.
  engine::TcpListener listener;
  GameConnection server("Client", {});
  auto socket = engine::TcpConnection::Connect("127.0.0.1", listener.Port(), 8s);
  server.Serve(listener.Accept().value(), {});
  socket.Send(engine::FromHex("000000900000").value());
  Packet packet(0x7001, false, true);
  // 15 MiB each and 60 MiB in all, far more than socket buffers usually hold. A Send that wrote to
  // the socket itself would block here. Even the first packet can't have gone out whole, so none
  // may be noted as sent.
  packet.WriteUInt8Array(engine::Bytes(15 << 20));
  for (int i = 0; i < 4; ++i) server.Send(packet);
  EXPECT_TRUE(server.TakeSentOpcodes().empty());
}

}  // namespace
}  // namespace net
