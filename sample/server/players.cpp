/*
 * Keeps the clients' picture of each other up to date. Whoever enters gets a list of those already
 * there, and they get him; after that his walks, stops, turns and changes of posture are
 * announced. The walk itself lives in the client's Body, which gives the position for any moment,
 * while the character's State holds the heading and the place where he last stood still. Requests
 * from a client without a body are ignored.
 */
#include <cmath>
#include <numbers>

#include "net/records/entities.h"
#include "net/records/movement.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Players see each other come, go and walk.
namespace sample {
namespace {

// So far leads a walk without a destination; a stop or a turn ends it earlier.
constexpr float FarAhead = 3'000;

// Needs a client with a body. The position is the one at this moment, and a destination is added
// only during a walk, so that the receiver can let him walk on from there.
net::SpawnRecord SpawnOf(const Client& client, Time now) {
  const auto& own = client.Character->State;
  net::SpawnRecord spawn;
  spawn.RefId = own.RefObjId;
  spawn.UniqueId = own.UniqueId;
  spawn.Position = client.Body->At(now);
  spawn.Angle = own.Angle;
  if (client.Body->Walks(now)) spawn.Destination = client.Body->Goal();
  spawn.Running = own.WalkMode == 3;
  spawn.Name = own.Name;
  spawn.Hp = own.Hp;
  spawn.MaxHp = own.MaxHp;
  spawn.SizeByte = own.Scale;
  spawn.Level = own.Level;
  spawn.WornItems = client.Character->Entry.Worn;
  return spawn;
}

// 65535 is a full turn, starting along X: an angle of 16384 is about a quarter, so the point lies
// 3000 further along Z. In a dungeon the region is kept.
net::Place Ahead(const net::Place& from, std::uint16_t angle) {
  auto point = ToWorld(from);
  auto heading = static_cast<float>(angle) * 2 * std::numbers::pi_v<float> / 65'535;
  point.X += std::cos(heading) * FarAhead;
  point.Z += std::sin(heading) * FarAhead;
  return ToPlace(point, from.InDungeon() ? from.Region : std::uint16_t{0});
}

void WalkOn(Realm& realm, Client& client, const net::Walk& walk) {
  auto now = std::chrono::steady_clock::now();
  auto& own = client.Character->State;
  // Has to be read before WalkAlong replaces the way, or the place where he is now would be lost.
  auto from = client.Body->At(now);
  net::EntityMoved moved;
  moved.UniqueId = own.UniqueId;
  moved.Destination = walk.Destination;
  moved.KeepsMoving = !walk.Destination;
  moved.Angle = walk.Angle;
  moved.Source = net::SourcePlace{from};
  client.Body->WalkAlong(
      realm.Ground.WayTo(from, walk.Destination.value_or(Ahead(from, walk.Angle))),
      own.WalkMode == 2 ? own.WalkSpeed : own.RunSpeed, now);
  // Sent before the destination is changed below, so the walker's own client gets back the one it
  // asked for.
  client.Send(moved);
  // The others see him end where a wall stops him.
  if (moved.Destination) moved.Destination = client.Body->Goal();
  realm.Announce(moved, &client);
}

// Reads the position before StopAt discards the way, then stores it in the character. It tells
// nobody; that is left to the callers.
void StandStill(Client& client, std::uint16_t angle) {
  auto at = client.Body->At(std::chrono::steady_clock::now());
  client.Body->StopAt(at);
  client.Character->State.Position = at;
  client.Character->State.Angle = angle;
}

}  // namespace

void AddPlayers(Realm& realm) {
  realm.Keep(realm.Entered.Subscribe([&realm](Client& newcomer) {
    auto now = std::chrono::steady_clock::now();
    net::EntitiesSpawned others;
    // Clients without a body are not in the world yet, or no longer, and the newcomer needs no
    // spawn of himself.
    for (const auto& client : realm.Clients)
      if (client.Body && &client != &newcomer) others.Entities.push_back(SpawnOf(client, now));
    if (!others.Entities.empty()) newcomer.Send(others);
    realm.Announce(net::EntitiesSpawned{{SpawnOf(newcomer, now)}}, &newcomer);
  }));
  // Realm::Leave raises this before it drops the body, so the last position can still be saved.
  realm.Keep(realm.Left.Subscribe([&realm](Client& client) {
    StandStill(client, client.Character->State.Angle);
    realm.Announce(net::EntitiesDespawned{{client.UniqueId()}}, &client);
  }));

  realm.On<net::Walk>([&realm](Client& client, const net::Walk& walk) {
    if (client.Body) WalkOn(realm, client, walk);
  });
  realm.On<net::Stop>([&realm](Client& client, const net::Stop& stop) {
    if (!client.Body) return;
    StandStill(client, stop.Angle);
    const auto& own = client.Character->State;
    // No client is left out, so the one who stops hears it as well.
    realm.Announce(net::EntityStopped{{own.UniqueId, own.Position, own.Angle}});
  });
  realm.On<net::Turn>([&realm](Client& client, const net::Turn& turn) {
    if (!client.Body) return;
    client.Character->State.Angle = turn.Angle;
    realm.Announce(net::EntityTurned{client.UniqueId(), turn.Angle});
  });
  realm.On<net::SitOrStand>([&realm](Client& client, const net::SitOrStand&) {
    if (!client.Body) return;
    constexpr std::uint8_t seated = 4;
    auto& own = client.Character->State;
    // Switches between 4 and 0; from any other state he sits down. Sitting also ends a walk, hence
    // StandStill.
    own.MotionState = own.MotionState == seated ? 0 : seated;
    StandStill(client, own.Angle);
    realm.Announce(net::EntityStateChanged{own.UniqueId, net::EntityStateChanged::Change::Motion,
                                           own.MotionState});
  });
  // A walk under way keeps its pace, since its duration was fixed when it began; the next one uses
  // the new mode.
  realm.On<net::SetWalkMode>([&realm](Client& client, const net::SetWalkMode& mode) {
    if (!client.Body) return;
    client.Character->State.WalkMode = static_cast<std::uint8_t>(mode.Mode);
    realm.Announce(net::EntityStateChanged{client.UniqueId(),
                                           net::EntityStateChanged::Change::Motion,
                                           static_cast<std::uint8_t>(mode.Mode)});
  });
}

}  // namespace sample
