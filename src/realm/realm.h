#pragma once

#include <algorithm>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/guard/guard_values.h"
#include "net/records/field_reader.h"
#include "net/session/opcode_table.h"
#include "realm/client.h"
#include "realm/desk/dice.h"
#include "realm/desk/order.h"
#include "realm/desk/timetable.h"
#include "realm/entry/accounts.h"
#include "realm/entry/character_roll.h"
#include "realm/groups/guild_roll.h"
#include "realm/scenario.h"
#include "realm/world/entities.h"
#include "realm/world/land.h"
#include "rules/tables.h"

namespace realm {

// A world that answers its clients, over a line or beside them, and what its features share. A
// feature is one function, listed in features.cpp: it says which requests and orders it answers,
// and what it does as time goes by. What it can do for others is a service. All on one thread.
class Realm {
 public:
  // Both outlive it.
  Realm(const Scenario& scenario, const rules::Tables& tables, std::vector<Account> accounts);

  const Scenario& Settings;
  const rules::Tables& Tables;  // of the game that is played
  Timetable Clock;
  realm::Dice Dice;
  std::vector<Account> Accounts;
  CharacterRoll Characters;  // theirs, and made-up ones
  GuildRoll Guilds;
  std::list<Client> Clients;
  Land Ground;
  realm::Entities Entities{Clock};

  Time Now() const { return Clock.Now(); }
  // Unix seconds. The calendar goes with the clock, also when time is let pass.
  std::int64_t Date() const;
  // At once. Whoever has told a client when something ends does so again.
  void LetPass(std::chrono::seconds time);
  engine::Event<Client&> Later;
  // Null: the game has no such thing.
  const gamedata::ObjectRow* RowOf(const net::InventoryItem& item) const {
    return Tables.Items().Find(item.RefId);
  }

  // The one service of its kind, made when it is first needed.
  template <class Service>
  Service& Use() {
    std::shared_ptr<void>& service = services_[typeid(Service)];
    if (!service) service = std::make_shared<Service>(*this);
    return *static_cast<Service*>(service.get());
  }

  engine::Event<Client&> Describing;  // its state is about to be sent whole
  engine::Event<Client&> Joined;      // with a character; it sees nothing yet
  engine::Event<Client&> Entered;     // it sees the world, after each change of place again
  engine::Event<Client&> Left;        // a place; its body is still there
  engine::Event<Client&, std::uint32_t> Selected;  // somebody else; and whom it faced before
  engine::Event<Client&> Quit;                     // the game; its character is still known
  // The same of everybody, also of who was made up; and whether only his line has ended.
  engine::Event<PracticeCharacter&, bool> Away;
  engine::Event<Client&> Gone;  // its connection has ended
  void Keep(engine::Subscription subscription) { kept_.push_back(std::move(subscription)); }
  // What the guard switches on for him, or how much of it.
  void Grant(Client& client, net::GuardFeature what, std::int32_t value) const;
  void Leave(Client& client);
  void EndGame(Client& client, bool lost = false);
  // Whoever stands in the world while nobody plays him.
  std::function<bool(const PracticeCharacter&)> StaysBehind;
  void TakeAway(PracticeCharacter& character);

  // What somebody asks who is in the world. A message has one answer.
  template <class Message>
  void On(std::function<void(Client&, const Message&)> answer) {
    OnAnyone<Message>([answer = std::move(answer)](Client& client, const Message& message) {
      if (client.Body) answer(client, message);
    });
  }
  // Also before, and between two places.
  template <class Message>
  void OnAnyone(std::function<void(Client&, const Message&)> answer) {
    AddAnswer(net::OpcodeTable::Game().RowOf<Message>(),
              [this, answer = std::move(answer)](Client& client, engine::ByteView body) {
                Message message;
                net::ReadKnown(message, body, &Tables);
                answer(client, message);
              });
  }
  // Answers what has come, does what is due, and lets go of whoever has left.
  void Step();
  void Answer(Client& client, const net::Packet& packet);
  // May take a request over before it is answered.
  std::function<bool(Client&, const net::OpcodeRow&, const net::Packet&)> Intercepts;
  void GiveAnswer(Client& client, const net::OpcodeRow& row, const net::Packet& packet);

  // Of somebody in the world, who gives it by saying it.
  void OnOrder(std::string name, std::function<void(Client&, const Order&)> deed);
  // What anybody can do who has a character: by "!as Isolde die" somebody else does it.
  void OnDeed(std::string name, std::function<void(Entity&, const Order&)> deed);
  bool Obeys(Client& client, std::string_view said) const;

  // To all who are in the world; `Entities.Tell` is for those who see somebody.
  template <class Message>
  void Announce(const Message& message) {
    for (const Entity* player : Entities.Players()) player->Player->Send(message);
  }
  // Whoever plays, also between two places; null: nobody.
  Client* FindPlayer(std::string_view name);
  Client* FindPlayer(std::uint32_t id);
  Client* FindClient(int number);  // null: it has gone
  // Whether a character must wait before it may join; the same request then comes again.
  std::function<bool(Client&, const std::string& character)> HoldsJoin;

 private:
  using AnyAnswer = std::function<void(Client&, engine::ByteView)>;
  void AddAnswer(const net::OpcodeRow& row, AnyAnswer answer);

  std::unordered_map<const net::OpcodeRow*, AnyAnswer> answers_;
  std::map<std::string, std::function<void(Client&, const Order&)>, std::less<>> orders_;
  std::map<std::string, std::function<void(Entity&, const Order&)>, std::less<>> deeds_;
  std::unordered_map<std::type_index, std::shared_ptr<void>> services_;
  std::vector<engine::Subscription> kept_;
  std::int64_t began_;  // the date when its clock stood at 0
};

}  // namespace realm
