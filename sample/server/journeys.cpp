/*
 * Carries out chat orders that move a character or change its speed. Obey splits the text into an
 * order and its numbers, and picks the action by both the word and how many numbers there are. Go
 * enters a place anew, Put sets the body down elsewhere, Lead makes it walk and Hurry changes how
 * fast it runs.
 */
#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/world.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Whoever plays can have himself carried off by saying so: what teleports, game masters and blows
// do to a character.
namespace sample {
namespace {

// The client opens the new place as it did the first one.
void Go(Realm& realm, Client& client, const net::Place& place) {
  // The character leaves the realm before its position changes; then the client gets the new
  // region, the character and its id, in this order.
  realm.Leave(client);
  auto& own = client.Character->State;
  own.Position = realm.Ground.OnGround(place);
  client.Send(net::PlaceChanged{place.Region});
  client.Send(net::OwnCharacterReceived{own});
  client.Send(net::OwnIdReceived{own.UniqueId});
}

void Put(Realm& realm, Client& client, const net::Place& place) {
  client.Body->StopAt(realm.Ground.OnGround(place));
  const auto& own = client.Character->State;
  realm.Announce(net::EntityPlaced{{own.UniqueId, client.Body->Goal(), own.Angle}});
}

void Lead(Realm& realm, Client& client, const net::Place& goal) {
  const auto now = std::chrono::steady_clock::now();
  net::EntityMoved moved;
  moved.UniqueId = client.UniqueId();
  // The start is read before WalkAlong replaces the path, and both use the same moment, so that
  // the walk begins exactly where the character was.
  moved.Source = net::SourcePlace{client.Body->At(now)};
  client.Body->WalkAlong(realm.Ground.WayTo(*moved.Source, goal), client.Character->State.RunSpeed,
                         now);
  moved.Destination = client.Body->Goal();
  realm.Announce(moved);
}

void Hurry(Realm& realm, Client& client, float speed) {
  auto& own = client.Character->State;
  // An order for 0 gives 1, and one for 5,000 gives 1,000.
  own.RunSpeed = std::clamp(speed, 1.f, 1'000.f);
  realm.Announce(net::SpeedChanged{own.UniqueId, own.WalkSpeed, own.RunSpeed});
}

// True if the text was one of these orders and was carried out. An order without a space after it
// is not recognized.
bool Obey(Realm& realm, Client& client, std::string_view said) {
  const auto space = said.find(' ');
  if (!said.starts_with('/') || space == said.npos) return false;
  const std::string_view order = said.substr(0, space);
  // Commas count as spaces, so "/put 5,10" and "/put 5 10" are the same.
  const std::string where = engine::ReplaceAll(said.substr(space + 1), ",", " ");
  std::vector<float> numbers;
  for (const auto part : engine::Split(where, ' '))
    if (const auto number = engine::ParseNumber(part); number && std::fabs(*number) < 1e6)
      numbers.push_back(static_cast<float>(*number));
  // Four numbers are a region and a position in it; two are a point on the map. The region is
  // clamped first, because converting a float outside the range of 16 bits is undefined.
  if (order == "/go" && numbers.size() == 4)
    Go(realm, client,
       {static_cast<std::uint16_t>(std::clamp(numbers[0], 0.f, 65'535.f)), numbers[1], numbers[2],
        numbers[3]});
  else if (order == "/speed" && numbers.size() == 1)
    Hurry(realm, client, numbers[0]);
  else if (numbers.size() != 2)
    return false;
  else if (order == "/go")
    Go(realm, client, PlaceOnMap(numbers[0], numbers[1]));
  else if (order == "/put")
    Put(realm, client, client.Aside(numbers[0], numbers[1]));
  else if (order == "/lead")
    Lead(realm, client, client.Aside(numbers[0], numbers[1]));
  else
    return false;
  return true;
}

}  // namespace

void AddJourneys(Realm& realm) {
  realm.OnOrder(
      [&realm](Client& client, std::string_view said) { return Obey(realm, client, said); });
}

}  // namespace sample
