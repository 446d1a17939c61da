#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <random>
#include <string>

#include "net/connection/game_connection.h"
#include "net/session/opcode_table.h"
#include "sample/server/accounts.h"
#include "sample/server/places.h"
#include "sample/server/scenario.h"

namespace sample {

// One connection to the practice server, and who speaks through it. Lives on the server's thread.
class Client {
 public:
  Client(net::ServerKind server, engine::TcpConnection socket, const Scenario& scenario);

  const net::ServerKind Server;
  Account* LoggedIn = nullptr;
  PracticeCharacter* Character = nullptr;  // the one in the world, or on its way
  std::optional<Walker> Body;              // while it is in the world
  net::Place Aside(float east, float north) const;  // so many units from its body
  std::uint32_t UniqueId() const { return Character->State.UniqueId; }
  std::uint32_t Selected = 0;  // whom it faces

  template <class Message>
  void Send(const Message& message) {
    SendPacket(net::OpcodeTable::Game().Build(message));
  }
  void SendPacket(net::Packet packet);
  std::optional<net::Packet> TryTake(Time now);

  void LetGo(Time now);  // what the scenario has delayed
  void Cut() { gone_ = true; }
  bool Gone(Time now) const;

 private:
  struct Waiting {
    Time Due;
    net::Packet Message;
  };
  const Scenario& scenario_;
  net::GameConnection connection_;
  std::deque<Waiting> waiting_;
  std::minstd_rand jitter_;
  Time lastHeard_;
  bool gone_ = false;
};

}  // namespace sample
