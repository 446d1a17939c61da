#include <algorithm>

#include "net/records/movement.h"
#include "realm/realm.h"
#include "realm/world/movement.h"

// Whoever plays can have himself carried off by saying so: what teleports, game masters and blows
// do to a character.
namespace realm {
namespace {

constexpr float Sky = 10'000;  // a map shows the land from there: the bridge, not what is below it

void Hurry(Realm& realm, Client& client, float speed) {
  net::OwnCharacterState& own = client.Character->State;
  own.RunSpeed = std::clamp(speed, 1.f, 1'000.f);
  realm.Entities.Tell(*client.Body, net::SpeedChanged{own.UniqueId, own.WalkSpeed, own.RunSpeed});
}

}  // namespace

void AddJourneys(Realm& realm) {
  auto& movement = realm.Use<Movement>();
  const auto aside = [&realm](const Client& client, const Order& order) {
    return Aside(client.Body->Walk.At(realm.Now()), order.Measure(0), order.Measure(1));
  };
  realm.OnOrder("go", [&realm, &movement](Client& client, const Order& order) {
    if (const auto place = PlaceIn(order))
      movement.Travel(client, realm.Ground.OnGround(*place, Sky));
  });
  realm.OnOrder("put", [&movement, aside](Client& client, const Order& order) {
    movement.Put(*client.Body, aside(client, order));
  });
  realm.OnOrder("lead", [&movement, aside](Client& client, const Order& order) {
    movement.WalkTo(*client.Body, aside(client, order), client.Character->State.RunSpeed);
  });
  realm.OnOrder("speed", [&realm](Client& client, const Order& order) {
    Hurry(realm, client, order.Measure(0));
  });
}

}  // namespace realm
