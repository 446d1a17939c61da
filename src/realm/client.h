#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <random>
#include <string>
#include <unordered_set>

#include "net/connection/line.h"
#include "net/records/spawn_record.h"
#include "net/session/opcode_table.h"
#include "realm/entry/accounts.h"
#include "realm/scenario.h"

namespace realm {

class Entity;

// One line to a realm, and who speaks through it. Lives on the realm's thread.
class Client {
 public:
  using RealTime = std::chrono::steady_clock::time_point;
  Client(int number, net::ServerKind server, std::shared_ptr<net::Line> line,
         const Scenario& scenario);

  const int Number;  // no other one gets it
  const net::ServerKind Server;
  Account* LoggedIn = nullptr;
  PracticeCharacter* Character = nullptr;   // the one in the world, or on its way
  void Play(PracticeCharacter* character);  // null: nobody any more
  Entity* Body = nullptr;                   // while it is in the world
  net::SpawnRecord Shown;                   // what others saw last, kept from place to place
  bool IsNew = false;                       // has joined, and seen nothing yet
  std::unordered_set<std::uint32_t> Sees;   // whoever is in view
  std::uint32_t Selected = 0;               // whom it faces
  std::uint32_t UniqueId() const { return Character->State.UniqueId; }

  template <class Message>
  void Send(const Message& message) {
    SendPacket(net::OpcodeTable::Game().Build(message));
  }
  void SendPacket(net::Packet packet);
  std::optional<net::Packet> TryTake();

  void LetGo();  // what the scenario has delayed
  void Cut() { gone_ = true; }
  bool Gone() const;

 private:
  struct Waiting {
    RealTime Due;
    net::Packet Message;
  };
  const Scenario& scenario_;
  const std::shared_ptr<net::Line> line_;
  std::deque<Waiting> waiting_;
  std::minstd_rand jitter_;
  RealTime lastHeard_;
  bool gone_ = false;
};

template <class Message>
void PracticeCharacter::Send(const Message& message) const {
  if (Player) Player->Send(message);
}

}  // namespace realm
