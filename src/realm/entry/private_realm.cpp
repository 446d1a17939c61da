/*
 * Sets up a realm with one account, one character and one client that is logged in from the start.
 * The client gets one end of a pair of joined lines, and the other waits in line_ for TakeLine.
 * Change rewrites the character while he plays and sends him his whole state again.
 */
#include "realm/entry/private_realm.h"

#include "net/records/world.h"
#include "realm/features.h"
#include "realm/pets/servants.h"

namespace realm {
namespace {

std::vector<Account> AccountOf(net::OwnCharacterState own) {
  std::vector<Account> accounts(1);
  PracticeCharacter& character = accounts.front().Characters.emplace_back();
  // Name and level are copied before own is moved from; ShowClothes then needs the state in its
  // place.
  character.Entry.Name = own.Name;
  character.Entry.Level = own.Level;
  character.State = std::move(own);
  ShowClothes(character);
  return accounts;
}

}  // namespace

PrivateRealm::PrivateRealm(const Scenario& scenario, const rules::Tables& tables,
                           net::OwnCharacterState own)
    : World(scenario, tables, AccountOf(std::move(own))) {
  AddFeatures(World);
  auto [inside, outside] = net::JoinedLines();
  line_ = std::move(outside);
  Client& client =
      World.Clients.emplace_back(1, net::ServerKind::Agent, std::move(inside), scenario);
  // Joining asks for a logged in account, and this stands in for the login.
  client.LoggedIn = &World.Accounts.front();
}

Client* PrivateRealm::Player() {
  return World.Clients.empty() || !World.Clients.front().Character ? nullptr
                                                                   : &World.Clients.front();
}

void PrivateRealm::Change(const std::function<void(net::OwnCharacterState&)>& how) {
  Client* client = Player();
  if (!client) return;
  net::OwnCharacterState& own = client->Character->State;
  // The callback may replace the whole state, so the id and position are put back afterwards: the
  // id is the one his client already has.
  const std::uint32_t id = own.UniqueId;
  const net::PlaceF at = own.Position;  // his client knows where he has gone since
  how(own);
  own.UniqueId = id;
  own.Position = at;
  own.PositionValid = true;
  ShowClothes(*client->Character);
  if (client->Body) client->Shown = client->Body->Shown;
  // Raised before the state is sent, so that subscribers can still fill it in, as with the server
  // time.
  World.Describing.Raise(*client);
  client->Send(net::OwnCharacterReceived{own});
  client->Send(StatsOf(*client->Character, World.Tables));
  for (const Servant& servant : Servants::Of(*client))
    if (servant.Pet.HasInventory) Servants::TellBag(*client, servant);
}

}  // namespace realm
