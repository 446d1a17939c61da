/*
 * Runs real connections over the loopback interface, each to a listener that reports its own port.
 * Where both ends must act at once, a Worker plays the other side. Receive gives 0 once the stream
 * has ended, and the loops and waits here rely on that to finish.
 */
#include "engine/platform/tcp.h"

#include <gmock/gmock.h>
#include <stdexcept>

#include "engine/platform/worker.h"

namespace engine {
namespace {

using std::chrono::seconds;

TEST(Tcp, CarriesDataBothWays) {
  TcpListener listener;
  // The echo loop runs until Receive gives 0, which happens after connection.End() below. Joining
  // before that End would wait forever.
  Worker echo("echo", [&](std::stop_token) {
    auto peer = listener.Accept();
    Bytes buffer(1 << 16);
    while (const std::size_t count = peer->Receive(buffer)) peer->Send({buffer.data(), count});
  });
  auto connection = TcpConnection::Connect("localhost", listener.Port(), seconds(10));
  EXPECT_EQ(connection.PeerAddress(), "127.0.0.1");
  std::string sent(100'000, 'x'), got;
  connection.Send(AsBytes(sent));
  // TCP keeps no message borders, and 100,000 bytes don't fit into this buffer of 65,536, so the
  // answer is gathered over several calls.
  Bytes buffer(1 << 16);
  while (got.size() < sent.size()) got += AsText({buffer.data(), connection.Receive(buffer)});
  EXPECT_EQ(got, sent);
  EXPECT_FALSE(connection.WaitForData(std::chrono::milliseconds(1)));
  connection.End();
  echo.Join();
}

TEST(Tcp, AnotherThreadEndsTheWait) {
  TcpListener listener;
  auto connection = TcpConnection::Connect("127.0.0.1", listener.Port(), seconds(10));
  auto peer = listener.Accept();
  std::byte one;
  Worker receiver("receiver", [&](std::stop_token) {
    EXPECT_EQ(connection.Receive({&one, 1}), 0u);
  });
  Worker accepter("accepter", [&](std::stop_token) { EXPECT_FALSE(listener.Accept()); });
  // Both workers may already be blocked or may not have begun yet; in either case End has to let
  // them return, with 0 bytes and with no peer.
  connection.End();
  listener.End();
  receiver.Join();
  accepter.Join();
  EXPECT_EQ(peer->Receive({&one, 1}), 0u);
}

TEST(Tcp, AStreamEndsWhenNobodyTakesItsBytes) {
  TcpListener listener;
  auto connection = TcpConnection::Connect("127.0.0.1", listener.Port(), seconds(10));
  const auto peer = listener.Accept();
  // The peer stays open but never reads, so the buffers on both sides fill up. Without this limit
  // Send could block for good; the exception is the sole way out of the loop below.
  connection.EndUnconfirmed(std::chrono::milliseconds(200));
  const Bytes many(1 << 20);
  EXPECT_THROW(while (true) connection.Send(many), std::runtime_error);
}

TEST(Tcp, RefusedAndUnknownHostsFail) {
  // The temporary listener is gone at the end of its statement, which leaves a port where nobody
  // listens.
  std::uint16_t freePort;
  { freePort = TcpListener().Port(); }
  EXPECT_THROW(TcpConnection::Connect("127.0.0.1", freePort, seconds(10)), std::runtime_error);
  // The ending .invalid is reserved and belongs to no real host.
  EXPECT_THROW(TcpConnection::Connect("no.such.host.invalid", 1, seconds(10)), std::runtime_error);
}

TEST(Tcp, ConnectingCanBeCancelled) {
  std::stop_source stop;
  // The stop is requested beforehand and the listener is ready to accept, so the token alone can
  // make this fail, long before the 600 seconds are over.
  stop.request_stop();
  TcpListener listener;
  EXPECT_THROW(TcpConnection::Connect("127.0.0.1", listener.Port(), seconds(600), stop.get_token()),
               std::runtime_error);
}

}  // namespace
}  // namespace engine
