/*
 * Answers what clients ask about walking, stopping, turning, sitting, gestures and pace. Walks on
 * foot and on a ride both end in WalkOn, which finds the way over the land, starts the walk and
 * tells the client and those who see him. Stops and turns go to Movement. AddPlayers registers all
 * of this and also has the entities look around four times a second.
 */
#include <cmath>
#include <numbers>

#include "net/records/entities.h"
#include "net/records/movement.h"
#include "realm/life/states.h"
#include "realm/realm.h"
#include "realm/things/scrolls.h"
#include "realm/world/movement.h"

// What players do with their legs.
namespace realm {
namespace {

// So far leads a walk without a destination; a stop or a turn ends it earlier.
constexpr float FarAhead = 3'000;
// A walk that ends further than this from its goal counts as stopped by a wall.
constexpr float Nearly = 5;

net::Place Ahead(const net::Place& from, std::uint16_t angle) {
  const auto heading = static_cast<float>(angle) * 2 * std::numbers::pi_v<float> / 65'535;
  return Aside(from, std::cos(heading) * FarAhead, std::sin(heading) * FarAhead);
}

// Whoever waits at a wall short of where he wanted to go may believe that he is there.
void TellWall(Realm& realm, const Client& client, const Entity& legs) {
  constexpr std::chrono::milliseconds MayGoOn{1'500};
  // Must be called once the new walk has begun, since it reads that walk's arrival.
  realm.Clock.At(legs.Walk.Arrives() + MayGoOn,
                 [&realm, number = client.Number, arrived = legs.Walk.Arrives()] {
                   const Client* one = realm.FindClient(number);
                   if (!one || !one->Body) return;
                   auto& movement = realm.Use<Movement>();
                   const Entity& legs = movement.LegsOf(*one->Body);
                   // Another arrival time means that he has set out again since, and a stop would
                   // cut that walk short.
                   if (legs.Walk.Arrives() == arrived) movement.Stop(*one->Body, legs.Angle());
                 });
}

bool Stays(Realm& realm, Entity& one, const Entity& legs) {
  const auto& states = realm.Use<States>();
  // A rider is held by roots on himself as well as on his ride.
  return one.KeepsStall() || Scrolls::Reads(one) || states.IsRooted(one) || states.IsRooted(legs);
}

void WalkOn(Realm& realm, Client& client, const net::Walk& walk) {
  if (!client.Body->Alive()) return;  // and he knows where he lies
  auto& movement = realm.Use<Movement>();
  Entity& legs = movement.LegsOf(*client.Body);
  const Time now = realm.Now();
  // Read before WalkAlong replaces the old walk; the new way begins here.
  const net::Place from = legs.Walk.At(now);
  net::EntityMoved moved;
  moved.UniqueId = legs.Id();
  moved.Destination = walk.Destination;
  moved.KeepsMoving = !walk.Destination;
  moved.Angle = walk.Angle;
  moved.Source = net::SourcePlace{from};
  // His client has set out already: it is answered as ever, and then told where he stays.
  if (Stays(realm, *client.Body, legs)) {
    // The order matters: the stop has to reach him last, or his client would carry on with the
    // walk.
    client.Send(moved);
    return movement.Stop(*client.Body, client.Body->Angle());
  }
  movement.Rise(*client.Body);
  // Raised only for walks that really begin, not for the dead or those held in place.
  movement.Walked.Raise(client);
  const bool rides = &legs != client.Body;
  const float speed = movement.SpeedOf(*client.Body);
  if (rides) movement.SetPace(legs, speed > legs.Shown.WalkSpeed);
  // Without a destination the way leads 3,000 units along the angle, so a wall on it is noticed
  // just the same.
  const net::Place goal = walk.Destination.value_or(Ahead(from, walk.Angle));
  legs.Walk.WalkAlong(realm.Ground.WayTo(from, goal), speed, now);
  if (Distance(legs.Walk.Goal(), goal) > Nearly) TellWall(realm, client, legs);
  // He gets back the destination that he asked for; if a wall ends his way sooner, TellWall
  // corrects him after his arrival.
  client.Send(moved);
  // The others see him end where a wall stops him.
  if (moved.Destination) moved.Destination = legs.Walk.Goal();
  realm.Entities.Tell(legs, moved, &client);
  if (!rides) return;
  // The ride looks towards where the walk really ends, and TakeAlong hands that angle and the walk
  // to the rider.
  legs.SetAngle(AngleTo(ToWorld(from), ToWorld(legs.Walk.Goal())));
  movement.TakeAlong(legs);
}

// Only tells of the motion; the callers change the character's state themselves.
void SetMotion(Realm& realm, Client& client, std::uint8_t motion) {
  realm.Entities.Tell(
      *client.Body,
      net::EntityStateChanged{client.UniqueId(), net::EntityStateChanged::Change::Motion, motion});
}

}  // namespace

void AddPlayers(Realm& realm) {
  constexpr std::chrono::milliseconds BetweenLooks{250};
  realm.Clock.Every(BetweenLooks, [&realm] {
    realm.Entities.Look();
    return true;
  });

  realm.On<net::Walk>(
      [&realm](Client& client, const net::Walk& walk) { WalkOn(realm, client, walk); });
  realm.On<net::Stop>([&realm](Client& client, const net::Stop& stop) {
    realm.Use<Movement>().Stop(*client.Body, stop.Angle);
  });
  realm.On<net::Turn>([&realm](Client& client, const net::Turn& turn) {
    realm.Use<Movement>().Turn(*client.Body, turn.Angle);
  });
  // Who rides sends his ride; nobody else's.
  const auto rides = [](const Client& client, std::uint32_t ride) {
    // Whoever is on foot has RideId 0, so a message with 0 would otherwise match him.
    return ride != 0 && client.Body->Shown.RideId == ride;
  };
  realm.On<net::RideWalk>([&realm, rides](Client& client, const net::RideWalk& wish) {
    if (rides(client, wish.RideId)) WalkOn(realm, client, wish.Way);
  });
  realm.On<net::RideTurn>([&realm, rides](Client& client, const net::RideTurn& wish) {
    if (rides(client, wish.RideId)) realm.Use<Movement>().Turn(*client.Body, wish.Angle);
  });
  realm.On<net::RideStop>([&realm, rides](Client& client, const net::RideStop& wish) {
    if (rides(client, wish.RideId)) realm.Use<Movement>().Stop(*client.Body, wish.Angle);
  });
  realm.On<net::SitOrStand>([&realm](Client& client, const net::SitOrStand&) {
    // The dead, riders and keepers of a stall get no answer and stay as they are.
    if (!client.Body->Alive() || client.Body->Shown.RideId != 0 || client.Body->KeepsStall())
      return;
    net::OwnCharacterState& own = client.Character->State;
    const bool sits = own.MotionState == Movement::Seated;
    own.MotionState = sits ? Movement::Stands : Movement::Seated;
    SetMotion(realm, client, own.MotionState);
    // His client may have walked on meanwhile: it knows now where he sits.
    if (!sits) realm.Use<Movement>().Stop(*client.Body, client.Body->Angle());
  });
  realm.On<net::Gesture>([&realm](Client& client, const net::Gesture& gesture) {
    Entity& body = *client.Body;
    if (!body.Alive() || body.Own()->MotionState == Movement::Seated) return;
    // Ends the walk first, so that the gesture is seen where he stands.
    if (body.Walk.Walks(realm.Now())) realm.Use<Movement>().Stop(body, body.Angle());
    realm.Entities.Tell(body, net::EntityGesture{body.Id(), gesture.Action});
  });
  realm.On<net::SetWalkMode>([&realm](Client& client, const net::SetWalkMode& mode) {
    client.Character->State.MotionState = Movement::Stands;  // nobody walks on his seat
    client.Character->State.WalkMode = static_cast<std::uint8_t>(mode.Mode);
    // The walk mode is told as a motion. A walk under way keeps its speed, as the mode is read
    // when the next one begins.
    SetMotion(realm, client, client.Character->State.WalkMode);
  });
}

}  // namespace realm
