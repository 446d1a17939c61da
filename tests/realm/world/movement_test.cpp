/*
 * Compares where the client was told that walkers end with where the server has them. The handlers
 * keep the latest told end for each id, and each case sends a walk, interrupts it after a second
 * and waits until it should be over. The cases run in order on one world: he has to be mounted
 * before he can get off, and the last freeze carries over into the case after it.
 */
#include "realm/world/movement.h"

#include <gtest/gtest.h>
#include <map>

#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/pet_orders.h"
#include "realm/realm.h"
#include "sample/server/entry/accounts.h"
#include "support/lone_session.h"

namespace realm {
namespace {

// His client walks by itself, and knows of the way here only what it is told.
TEST(MovementTest, TellsWhereHeEndsWhateverComesBetween) {
  const net::OwnCharacterState own = sample::SampleAccounts()[0].Characters[0].State;
  net::GameSession session;
  tests::LoneSession lone(session, own);
  realm::Realm& world = lone.Realm.World;
  Client& client = *world.FindPlayer(own.Name);
  std::map<std::uint32_t, net::PlaceF> ends;  // by the last word, also about his horse
  std::uint32_t legs = client.UniqueId();
  const engine::Subscription hears[] = {
      session.On<net::EntityMoved>([&](const net::EntityMoved& moved) {
        if (moved.Destination) ends[moved.UniqueId] = net::PlaceF(*moved.Destination);
      }),
      session.On<net::EntityStopped>([&](const auto& at) { ends[at.UniqueId] = at.Position; }),
      session.On<net::EntityPlaced>([&](const auto& at) { ends[at.UniqueId] = at.Position; }),
      session.On<net::RideChanged>([&](const net::RideChanged& ride) {
        // The id that carries him from now on: the horse when he gets on, himself when he gets
        // off. Its old end is dropped, so the server has to tell a new one after this record.
        legs = ride.Mounted ? ride.RideId : ride.RiderId;
        ends.erase(legs);  // he goes on as he believes
      })};
  const auto say = [&](const char* text) {
    session.Send(net::SendChat{net::ChatKind::All, "", text, {}});
  };
  const struct {
    const char* What;
    std::function<void()> Deed;
  } cases[] = {
      {"he gets on", [&] { say("!ride"); }},
      {"a skill freezes his ride and him", [&] { say("!buff 130 5"); }},
      {"he gets off",
       [&] {
         session.Send(net::Ride{false, legs});
       }},
      {"he freezes", [&] { say("!state freeze 60"); }},
      {"he is frozen", [] {}},
  };
  for (const auto& [what, deed] : cases) {
    ends.clear();
    net::Walk walk;
    walk.Destination = Aside(client.Body->Walk.At(world.Now()), 0, -400);
    // Read before the deed, which may change it; afterwards both the old and the new legs are
    // checked.
    const std::uint32_t ridden = client.Body->Shown.RideId;
    if (ridden != 0)
      session.Send(net::RideWalk{ridden, walk});
    else
      session.Send(walk);
    lone.Pass(std::chrono::seconds(1));
    deed();
    lone.Pass(std::chrono::seconds(1));
    // With the two seconds before it a case takes 32, so a freeze of 60 still holds when the last
    // case sends its walk.
    lone.Pass(std::chrono::minutes(1) / 2);
    for (const std::uint32_t id : {legs, ridden}) {
      const Entity* one = world.Entities.Find(id);
      if (!one) continue;
      ASSERT_TRUE(ends.contains(id)) << what;
      EXPECT_LT(Distance(ToWorld(ends[id]), one->Walk.PointAt(world.Now())), 2) << what;
    }
  }
}

}  // namespace
}  // namespace realm
