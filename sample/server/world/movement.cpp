/*
 * Changes where an entity stands, walks or looks, and tells about it in the same call. The
 * entity's own walk or angle is updated first and the message is filled from it afterwards, so
 * both agree. Travel works on a client instead: he leaves the world and is sent his character anew
 * at the other place.
 */
#include "sample/server/world/movement.h"

#include "net/records/movement.h"
#include "net/records/world.h"
#include "sample/server/life/states.h"
#include "sample/server/realm.h"

namespace sample {

void Movement::WalkTo(Entity& one, const net::Place& goal, float speed) {
  if (States::IsRooted(one)) return;
  const Time now = realm_.Now();
  net::EntityMoved moved;
  moved.UniqueId = one.Id();
  moved.Source = net::SourcePlace{one.Walk.At(now)};
  // The way begins where he is at this very moment, so a goal given halfway doesn't throw him
  // back.
  one.Walk.WalkAlong(realm_.Ground.WayTo(*moved.Source, goal), speed, now);
  moved.Destination = one.Walk.Goal();
  one.SetAngle(AngleTo(ToWorld(*moved.Source), ToWorld(*moved.Destination)));
  realm_.Entities.Tell(one, moved);
}

void Movement::Stop(Entity& one, std::uint16_t angle) {
  one.Walk.StopAt(one.Walk.At(realm_.Now()));
  one.SetAngle(angle);
  realm_.Entities.Tell(one, net::EntityStopped{{one.Id(), one.Walk.Goal(), angle}});
}

void Movement::Turn(Entity& one, std::uint16_t angle) {
  one.SetAngle(angle);
  realm_.Entities.Tell(one, net::EntityTurned{one.Id(), angle});
}

void Movement::Put(Entity& one, const net::Place& at) {
  one.Walk.StopAt(realm_.Ground.OnGround(at));
  realm_.Entities.Tell(one, net::EntityPlaced{{one.Id(), one.Walk.Goal(), one.Angle()}});
}

void Movement::Travel(Client& client, const net::Place& to) {
  // He leaves before State gets the new position, and State is complete before it is sent.
  realm_.Leave(client);
  net::OwnCharacterState& own = client.Character->State;
  own.Position = realm_.Ground.OnGround(to);
  client.Send(net::PlaceChanged{to.Region});
  realm_.Describing.Raise(client);
  client.Send(net::OwnCharacterReceived{own});
  client.Send(net::OwnIdReceived{own.UniqueId});
}

}  // namespace sample
