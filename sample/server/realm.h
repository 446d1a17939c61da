#pragma once

#include <algorithm>
#include <functional>
#include <list>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "net/records/chat.h"
#include "net/records/field_reader.h"
#include "net/records/login.h"
#include "net/session/opcode_table.h"
#include "sample/server/accounts.h"
#include "sample/server/client.h"
#include "sample/server/game_tables.h"
#include "sample/server/land.h"
#include "sample/server/scenario.h"

namespace sample {

// What the features of the practice server share. A feature is one function, listed in
// features.h: it says which requests it answers and what it does as time goes by. All on the
// server's thread.
class Realm {
 public:
  explicit Realm(const Scenario& scenario)
      : Settings(scenario), Accounts(SampleAccounts()), Ground(scenario.Land) {}

  const Scenario& Settings;
  std::vector<Account> Accounts;
  std::list<Client> Clients;
  Land Ground;
  net::PatchInfo Update;  // asked of older clients
  std::uint16_t AgentPort = 0;
  std::uint32_t NewUniqueId() { return nextUniqueId_++; }

  engine::Event<Client&> Entered;  // it may see the world now
  engine::Event<Client&> Left;     // its body is still there
  engine::Event<Client&> Gone;     // its connection has ended
  // Whether a character must wait before it may join; the same request then comes again.
  std::function<bool(Client&, const std::string& character)> HoldsJoin;
  // Orders to the server that somebody gives by saying them; false: it isn't this one's.
  using Order = std::function<bool(Client&, std::string_view said)>;
  void OnOrder(Order order) { orders_.push_back(std::move(order)); }
  bool Obeys(Client& client, std::string_view said) const {
    return std::ranges::any_of(orders_, [&](const Order& order) { return order(client, said); });
  }
  // Whether the other one is in the speaker's party, guild, union or academy.
  std::function<bool(Client& speaker, Client& other, net::ChatKind channel)> HearsChannel;

  template <class Message>
  void On(std::function<void(Client&, const Message&)> answer) {
    answers_[&net::OpcodeTable::Game().RowOf<Message>()] =
        [answer = std::move(answer)](Client& client, engine::ByteView body) {
          Message message;
          net::ReadKnown(message, body, &GameTables::Get());
          answer(client, message);
        };
  }
  void OnTick(std::function<void(Time)> tick) { ticks_.push_back(std::move(tick)); }
  // For as long as the server runs.
  void Keep(engine::Subscription subscription) { kept_.push_back(std::move(subscription)); }

  // To all who are in the world.
  template <class Message>
  void Announce(const Message& message, const Client* except = nullptr) {
    for (auto& client : Clients)
      if (client.Body && &client != except) client.Send(message);
  }
  // How somebody feels, to all.
  void TellHealth(const net::OwnCharacterState& own);
  Client* FindPlayer(std::string_view name);
  Client* FindPlayer(std::uint32_t id);
  void Leave(Client& client);

  void Answer(Client& client, const net::Packet& packet);
  void Tick(Time now) {
    for (auto& tick : ticks_) tick(now);
  }

 private:
  std::unordered_map<const net::OpcodeRow*, std::function<void(Client&, engine::ByteView)>>
      answers_;
  std::vector<std::function<void(Time)>> ticks_;
  std::vector<Order> orders_;
  std::vector<engine::Subscription> kept_;
  std::uint32_t nextUniqueId_ = 100'000;
};

}  // namespace sample
