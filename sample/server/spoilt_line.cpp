/*
 * Relays bytes between clients and a local server and spoils some on the way. The doorkeeper's
 * thread runs Welcome, which opens a connection to the server for each client it accepts and keeps
 * the pair as a Call. A Call runs Relay on two threads, one for each direction. When either Relay
 * stops it ends both connections, which stops the other as well.
 */
#include "sample/server/spoilt_line.h"

#include <array>
#include <exception>
#include <random>
#include <utility>

namespace sample {
namespace {

using engine::TcpConnection;

void Relay(TcpConnection& from, TcpConnection& to, const SpoiltLine::Faults& faults,
           std::uint32_t seed) {
  // The dice are rolled byte by byte, so the same seed strikes the same places in a stream however
  // it is cut into pieces.
  std::minstd_rand dice(seed);
  const auto strikes = [&](std::uint32_t oneIn) { return oneIn > 0 && dice() % oneIn == 0; };
  std::array<std::byte, 4096> buffer;
  try {
    while (const std::size_t count = from.Receive(buffer)) {
      std::size_t kept = 0;
      for (std::size_t i = 0; i < count; ++i) {
        if (strikes(faults.LosesOneIn)) continue;
        const std::byte flip{strikes(faults.FlipsOneIn) ? std::uint8_t(1 << dice() % 8)
                                                        : uint8_t{0}};
        // Writes into the buffer being read, which works because kept never gets ahead of i.
        buffer[kept++] = buffer[i] ^ flip;
      }
      to.Send({buffer.data(), kept});
    }
  } catch (const std::exception&) {
    // One of them has gone.
  }
  from.End();
  to.End();
}

}  // namespace

// One client, and the way on to the server.
struct SpoiltLine::Call {
  // Two seeds per call keep the directions apart: call 1 uses 2 and 3, call 2 uses 4 and 5.
  Call(TcpConnection client, TcpConnection server, const Faults& faults, std::uint32_t number)
      : Client(std::move(client)),
        Server(std::move(server)),
        There("Spoilt line",
              [=, this](const std::stop_token&) { Relay(Client, Server, faults, 2 * number); }),
        Back("Spoilt line",
             [=, this](const std::stop_token&) { Relay(Server, Client, faults, 2 * number + 1); }) {
  }
  ~Call() {
    // Ending the connections wakes relays that wait in Receive, so that the workers can finish.
    Client.End();
    Server.End();
  }

  TcpConnection Client, Server;
  engine::Worker There, Back;  // last: they end before what they use
};

SpoiltLine::SpoiltLine(std::uint16_t port, std::uint16_t server, const Faults& faults)
    : faults_(faults),
      door_(port),
      doorkeeper_("Spoilt line", [this, server](const auto&) { Welcome(server); }) {}

SpoiltLine::~SpoiltLine() {
  // Accept gives nothing once the door has ended, and Welcome returns; until then it may still add
  // calls.
  door_.End();
  doorkeeper_.Join();
}

void SpoiltLine::Welcome(std::uint16_t server) {
  for (std::uint32_t number = faults_.Seed; auto client = door_.Accept(); ++number) try {
      calls_.emplace_back(std::move(*client),
                          TcpConnection::Connect("127.0.0.1", server, std::chrono::seconds(8)),
                          faults_, number);
    } catch (const std::exception&) {
      // The server has gone; so does the client.
    }
}

}  // namespace sample
