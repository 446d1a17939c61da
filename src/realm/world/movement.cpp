/*
 * Carries out every change of place or direction of an entity and tells those who see it. WalkTo,
 * Stop, Turn and Put first ask LegsOf who really moves, change that entity, tell of it, and end
 * with TakeAlong, which brings the rider to where his ride is. Travel goes another way: it takes
 * the client out of the realm and describes his character to him anew.
 */
#include "realm/world/movement.h"

#include <utility>

#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/world.h"
#include "realm/life/states.h"
#include "realm/realm.h"

namespace realm {

Entity& Movement::LegsOf(Entity& one) const {
  // If the ride is no longer found, he goes on his own feet.
  Entity* ride = one.Shown.RideId == 0 ? nullptr : realm_.Entities.Find(one.Shown.RideId);
  return ride ? *ride : one;
}

void Movement::TakeAlong(const Entity& legs) {
  Entity* rider = legs.Shown.HasOwner ? realm_.Entities.Find(legs.Shown.OwnerId) : nullptr;
  // Being owned is not enough: a pet that walks beside its owner must not drag him along.
  if (!rider || rider->Shown.RideId != legs.Id()) return;
  rider->Walk = legs.Walk;
  rider->SetAngle(legs.Angle());
}

float Movement::SpeedOf(Entity& who) const {
  const net::OwnCharacterState* own = who.Own();
  const Entity& legs = LegsOf(who);
  const bool walks = own && own->WalkMode == Walks;
  if (&legs == &who && own) return walks ? own->WalkSpeed : own->RunSpeed;
  // A ride without a walking speed runs even when its rider has chosen to walk.
  return walks && legs.Shown.WalkSpeed > 0 ? legs.Shown.WalkSpeed : legs.Shown.RunSpeed;
}

void Movement::SetPace(Entity& one, bool runs) {
  if (std::exchange(one.Shown.Running, runs) == runs) return;
  one.Shown.MotionState = runs ? Runs : Walks;
  realm_.Entities.Tell(one,
                       net::EntityStateChanged{one.Id(), net::EntityStateChanged::Change::Motion,
                                               one.Shown.MotionState});
}

void Movement::WalkTo(Entity& who, const net::Place& goal, float speed) {
  Entity& one = LegsOf(who);
  const auto& states = realm_.Use<States>();
  if (!who.Alive() || who.KeepsStall() || states.IsRooted(who) || states.IsRooted(one)) return;
  Rise(who);
  // The speed asked for counts only on foot.
  if (&one != &who) speed = SpeedOf(who);
  const net::OwnCharacterState* own = one.Own();
  // Those without a state of their own show the pace that fits the speed; a player in walk mode
  // keeps his walking speed, whatever was asked.
  if (!own)
    SetPace(one, speed > one.Shown.WalkSpeed);
  else if (own->WalkMode == Walks)
    speed = own->WalkSpeed;
  const Time now = realm_.Now();
  net::EntityMoved moved;
  moved.UniqueId = one.Id();
  moved.Source = net::SourcePlace{one.Walk.At(now)};
  const auto way = realm_.Ground.WayTo(*moved.Source, goal);
  // Whoever is held by a wall tries it several times a second.
  constexpr float LeastWay = 0.5f;
  // Only for one who stands: somebody under way must still have his old walk replaced, however
  // short the new one is.
  if (!one.Walk.Walks(now) && Distance(way.front(), way.back()) < LeastWay) return;
  one.Walk.WalkAlong(way, speed, now);
  // The end of the way found, not the goal wished for, so that nobody sees him pass through a
  // wall.
  moved.Destination = one.Walk.Goal();
  one.SetAngle(AngleTo(ToWorld(*moved.Source), ToWorld(*moved.Destination)));
  realm_.Entities.Tell(one, moved);
  TakeAlong(one);
}

void Movement::Stop(Entity& who, std::uint16_t angle) {
  Entity& one = LegsOf(who);
  one.Walk.StopAt(one.Walk.At(realm_.Now()));
  one.SetAngle(angle);
  realm_.Entities.Tell(one, net::EntityStopped{{one.Id(), one.Walk.Goal(), angle}});
  TakeAlong(one);
}

void Movement::Turn(Entity& who, std::uint16_t angle) {
  Entity& one = LegsOf(who);
  one.SetAngle(angle);
  realm_.Entities.Tell(one, net::EntityTurned{one.Id(), angle});
  TakeAlong(one);
}

void Movement::Put(Entity& who, const net::Place& at) {
  Entity& one = LegsOf(who);
  one.Walk.StopAt(realm_.Ground.OnGround(at));
  realm_.Entities.Tell(one, net::EntityPlaced{{one.Id(), one.Walk.Goal(), one.Angle()}});
  TakeAlong(one);
}

void Movement::Rise(Entity& one) {
  net::OwnCharacterState* own = one.Own();
  if (!own || own->MotionState != Seated) return;
  own->MotionState = Stands;
  realm_.Entities.Tell(
      one, net::EntityStateChanged{one.Id(), net::EntityStateChanged::Change::Motion, Stands});
}

void Movement::Travel(Client& client, const net::Place& to) {
  realm_.Leave(client);
  net::OwnCharacterState& own = client.Character->State;
  // Must be set before the state is sent below; what listeners of Describing change in it goes out
  // as well.
  own.Position = realm_.Ground.OnGround(to);
  client.Send(net::PlaceChanged{to.Region});
  realm_.Describing.Raise(client);
  client.Send(net::OwnCharacterReceived{own});
  client.Send(net::OwnIdReceived{own.UniqueId});
}

}  // namespace realm
