/*
 * Runs the world in steps: each Step answers the waiting packets, runs the clock and then clears
 * away the clients that are gone. Packets pass from Answer, by way of Intercepts, to GiveAnswer,
 * which finds the handler by the row of the opcode. Spoken orders come in through Obeys, and a
 * deed is an order that any body can carry out. Leave and EndGame raise their events while the
 * client still has what the listeners read, so the order of their lines matters.
 */
#include "realm/realm.h"

#include <fmt/format.h>

#include "net/records/login.h"

namespace realm {
namespace {

constexpr std::uint16_t KeepAliveOpcode = 0x2002;

std::int64_t Seconds(Time now) {
  // Rounds down and not towards zero: half a second before the epoch gives -1.
  return std::chrono::floor<std::chrono::seconds>(now.time_since_epoch()).count();
}

}  // namespace

Realm::Realm(const Scenario& scenario, const rules::Tables& tables, std::vector<Account> accounts)
    : Settings(scenario),
      Tables(tables),
      Clock(scenario.Clock),
      Dice(scenario.Seed),
      Accounts(std::move(accounts)),
      Ground(scenario),
      began_(scenario.Date() - Seconds(Clock.Now())) {
  // This goes through the member Accounts; the parameter accounts has been moved from.
  for (Account& account : Accounts)
    for (PracticeCharacter& character : account.Characters) Characters.Add(character);
  // "!as Isolde die"
  OnOrder("as", [this](Client&, const Order& order) {
    if (order.Words.size() < 2) return;
    const PracticeCharacter* who = Characters.Find(order.Words[0]);
    // Takes everything from the second word on, so the deed keeps its own words: "!as Isolde die"
    // becomes "!die".
    const std::string said =
        "!" + std::string(order.Text.substr(order.Words[1].data() - order.Text.data()));
    const Order his(said);
    const auto deed = deeds_.find(his.Name);
    // Looks among deeds and not orders, since a character whom nobody plays has a body but no
    // client to give.
    if (who && who->Body && deed != deeds_.end()) deed->second(*who->Body, his);
  });
}

std::int64_t Realm::Date() const {
  // With a scenario date of 1,000 and a clock that started at 40, began_ is 960; when the clock
  // shows 45, the date is 1,005.
  return began_ + Seconds(Now());
}

void Realm::LetPass(std::chrono::seconds time) {
  Clock.Skip(time);
  for (const Entity* player : Entities.Players()) Later.Raise(*player->Player);
}

Client* Realm::FindPlayer(std::string_view name) {
  for (Client& client : Clients)
    if (client.Character && client.Character->State.Name == name) return &client;
  return nullptr;
}

Client* Realm::FindPlayer(std::uint32_t id) {
  for (Client& client : Clients)
    if (client.Character && client.UniqueId() == id) return &client;
  return nullptr;
}

Client* Realm::FindClient(int number) {
  const auto found = std::ranges::find(Clients, number, &Client::Number);
  return found == Clients.end() ? nullptr : &*found;
}

void Realm::Grant(Client& client, net::GuardFeature what, std::int32_t value) const {
  if (Settings.HasGuard) client.Send(net::GuardValue{static_cast<std::uint32_t>(what), value});
}

void Realm::Leave(Client& client) {
  if (!client.Body) return;
  // Raised while the body is still there: Servants::StayBehind reads it.
  Left.Raise(client);
  // Place and looks are saved before the body is removed.
  client.Character->State.Position = client.Body->Walk.At(Now());
  client.Shown = client.Body->Shown;
  Entities.Remove(client.Body->Id());
  client.Body = nullptr;
}

void Realm::EndGame(Client& client, bool lost) {
  if (!client.Character) return;
  PracticeCharacter& character = *client.Character;
  if (client.Body && StaysBehind && StaysBehind(character)) {
    // The body is let go before Left is raised, so that listeners can tell from it that it stays.
    Entities.LetGo(*client.Body);
    Left.Raise(client);
    client.Body = nullptr;
  } else {
    Leave(client);
  }
  // Listeners still find the character through the client, which Play(nullptr) ends; Away
  // therefore gets the character itself.
  Quit.Raise(client);
  client.Play(nullptr);
  Away.Raise(character, lost);
}

void Realm::TakeAway(PracticeCharacter& character) {
  // Meant for a body that stayed behind; somebody who is being played is left alone.
  if (!character.Body || character.Player) return;
  character.State.Position = character.Body->Walk.At(Now());
  Entities.Remove(character.Body->Id());
}

void Realm::AddAnswer(const net::OpcodeRow& row, AnyAnswer answer) {
  // Answers are kept by the address of the row, so GiveAnswer finds them with that same row
  // object.
  if (!answers_.emplace(&row, std::move(answer)).second)
    throw std::logic_error(fmt::format("{} is answered twice", row.Name));
}

void Realm::Step() {
  for (Client& client : Clients)
    while (const auto packet = client.TryTake()) Answer(client, *packet);
  Clock.Run();
  for (auto client = Clients.begin(); client != Clients.end();) {
    client->LetGo();
    if (client->Gone()) {
      // EndGame and Gone need the client, so it is erased after both.
      EndGame(*client, true);
      Gone.Raise(*client);
      client = Clients.erase(client);
    } else {
      ++client;
    }
  }
}

void Realm::Answer(Client& client, const net::Packet& packet) {
  if (packet.Opcode() == KeepAliveOpcode) return;
  if (packet.Opcode() == net::Identity::Opcode) {
    if (client.Server == net::ServerKind::Agent) {
      client.Send(net::AgentIdentity{{"AgentServer"}});
    } else {
      client.Send(net::GatewayIdentity{{"GatewayServer"}});
    }
    return;
  }
  const auto* row = net::OpcodeTable::Game().FindRequest(client.Server, packet);
  if (!row) {
    Settings.Log(fmt::format("Nobody knows the request {:04X}: {}", packet.Opcode(),
                             engine::ToHex(packet.GetBytes())));
  } else if (!Intercepts || !Intercepts(client, *row, packet)) {
    // Reached when there is no interceptor or it answered false; true means that it has dealt with
    // the packet.
    GiveAnswer(client, *row, packet);
  }
}

void Realm::GiveAnswer(Client& client, const net::OpcodeRow& row, const net::Packet& packet) {
  const auto answer = answers_.find(&row);
  try {
    // A body that can't be read, or a handler that throws, costs this client its connection, while
    // Step goes on with the others.
    if (answer != answers_.end()) return answer->second(client, row.BodyOf(packet));
    Settings.Log(fmt::format("Nobody answers {:04X} {} {}", row.Opcode, row.Name,
                             row.Private() ? "" : row.Describe(row.BodyOf(packet), &Tables)));
  } catch (const std::exception& error) {
    Settings.Log(fmt::format("{:04X} {} not understood: {}", row.Opcode, row.Name, error.what()));
    client.Cut();
  }
}

void Realm::OnOrder(std::string name, std::function<void(Client&, const Order&)> deed) {
  if (!orders_.emplace(name, std::move(deed)).second)
    throw std::logic_error("Two orders are called " + name);
}

void Realm::OnDeed(std::string name, std::function<void(Entity&, const Order&)> deed) {
  // The order gets a copy of the deed, as the deed itself is moved into deeds_ afterwards. A name
  // that is taken throws here, before deeds_ is touched.
  OnOrder(name, [deed](Client& client, const Order& order) { deed(*client.Body, order); });
  deeds_.emplace(std::move(name), std::move(deed));
}

bool Realm::Obeys(Client& client, std::string_view said) const {
  if (!Settings.Obeys) return false;
  const Order order(said);
  const auto found = orders_.find(order.Name);
  // False tells the caller that nothing was carried out.
  if (found == orders_.end()) return false;
  found->second(client, order);
  return true;
}

}  // namespace realm
