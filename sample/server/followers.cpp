/*
 * Leads each follower towards his leader, one stretch at a time. A Trace puts the client into a
 * map shared with the tick, which looks at an entry every 400 ms and sends him to a point short of
 * the leader. The goal set last is remembered; once the body has another one, he has chosen his
 * own way and the entry is dropped.
 */
#include <cmath>
#include <map>
#include <memory>

#include "net/records/movement.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Whoever follows somebody is led behind him until he walks by himself.
namespace sample {
namespace {

constexpr float Behind = 30;
constexpr std::chrono::milliseconds Pause{400};  // between two looks at where the other one is

struct Following {
  std::uint32_t Leader = 0;
  Time Next;
  net::Place Goal;  // another one: he walks by himself
};

float Distance(const net::Place& from, const net::Place& to) {
  const WorldPoint a = ToWorld(from), b = ToWorld(to);
  return std::hypot(a.X - b.X, a.Z - b.Z);
}

void StepBehind(Realm& realm, Client& client, Following& following, const net::Place& leader,
                Time now) {
  const net::Place at = client.Body->At(now);
  const float distance = Distance(at, leader);
  if (distance <= Behind) return;
  WorldPoint goal = ToWorld(leader);
  const WorldPoint from = ToWorld(at);
  // The goal is drawn back from the leader: at distance 100 it moves 30 / 100 of the way towards
  // the follower, who walks 70. The return above also keeps the divisor from being 0.
  goal.X += (from.X - goal.X) * Behind / distance;
  goal.Z += (from.Z - goal.Z) * Behind / distance;
  net::EntityMoved moved;
  moved.UniqueId = client.UniqueId();
  moved.Source = net::SourcePlace{at};
  client.Body->WalkAlong(
      realm.Ground.WayTo(at, ToPlace(goal, leader.InDungeon() ? leader.Region : std::uint16_t{0})),
      client.Character->State.RunSpeed, now);
  // Read back after WalkAlong, as the way may end elsewhere than asked; Goes would otherwise take
  // this for a walk of his own.
  moved.Destination = following.Goal = client.Body->Goal();
  realm.Announce(moved);
}

// False: he follows nobody any more.
bool Goes(Realm& realm, std::uint32_t id, Following& following, Time now) {
  if (now < following.Next) return true;
  following.Next = now + Pause;
  Client* client = realm.FindPlayer(id);
  const Client* leader = realm.FindPlayer(following.Leader);
  if (!client || !leader || Distance(client->Body->Goal(), following.Goal) > 1) return false;
  StepBehind(realm, *client, following, leader->Body->At(now), now);
  return true;
}

}  // namespace

void AddFollowers(Realm& realm) {
  auto all = std::make_shared<std::map<std::uint32_t, Following>>();
  realm.On<net::Trace>([all](Client& client, const net::Trace& trace) {
    // Next stays at its default, so the first tick looks at once. Another Trace replaces the
    // leader.
    if (client.Body) (*all)[client.UniqueId()] = {trace.TargetId, {}, client.Body->Goal()};
  });
  realm.OnTick([&realm, all](Time now) {
    for (auto entry = all->begin(); entry != all->end();)
      entry = Goes(realm, entry->first, entry->second, now) ? std::next(entry) : all->erase(entry);
  });
}

}  // namespace sample
