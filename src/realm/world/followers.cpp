/*
 * Makes a character walk after the one he chose. The request stores the leader with the follower's
 * body, and a timer renews his goal until the leader is gone or he walks elsewhere.
 */
#include "net/records/movement.h"
#include "realm/realm.h"
#include "realm/world/movement.h"

// Whoever follows somebody is led behind him until he walks by himself.
namespace realm {
namespace {

constexpr float Behind = 30;
constexpr std::chrono::milliseconds Pause{400};  // between two looks at where the other one is

struct Following {
  std::uint32_t Leader = 0;
  net::Place Goal;  // another one: he walks by himself
};

void StepBehind(Realm& realm, Entity& one, Following& following, const Entity& leader) {
  const WorldPoint at = one.Walk.PointAt(realm.Now());
  WorldPoint goal = leader.Walk.PointAt(realm.Now());
  const float distance = Distance(at, goal);
  if (distance <= Behind || at.Dungeon != goal.Dungeon) return;
  // Stops short of the leader on the line between them: from 100 away, the goal lies 100 * 30 /
  // 100 = 30 from him.
  goal.X += (at.X - goal.X) * Behind / distance;
  goal.Z += (at.Z - goal.Z) * Behind / distance;
  realm.Use<Movement>().WalkTo(one, ToPlace(goal), one.Own()->RunSpeed);
  following.Goal = one.Walk.Goal();
}

}  // namespace

void AddFollowers(Realm& realm) {
  realm.On<net::Trace>([&realm](Client& client, const net::Trace& trace) {
    Following& following = client.Body->Kept.Of<Following>();
    // If a timer already runs, it takes up the new leader; a second isn't started.
    const bool begins = following.Leader == 0;
    following = {trace.TargetId, client.Body->Walk.Goal()};
    if (!begins) return;
    realm.Clock.Every(Pause, [&realm, id = client.UniqueId()] {
      Entity* one = realm.Entities.Find(id);
      if (!one) return false;
      Following& now = one->Kept.Of<Following>();
      const Entity* leader = realm.Entities.Find(now.Leader);
      // A goal that `StepBehind` didn't set means he walks by himself.
      if (!leader || Distance(one->Walk.Goal(), now.Goal) > 1) {
        now.Leader = 0;
        return false;
      }
      StepBehind(realm, *one, now, *leader);
      return true;
    });
  });
}

}  // namespace realm
