/*
 * Carries out players' wishes to get on and off, and ends rides when somebody dies. A wish to
 * mount passes Refusal first and reaches Mount when that gives 0; the bond between the two is the
 * rider's Shown.RideId, which Seat changes and announces. Dismount serves riders who have a
 * Client, GetOff those who have none. The handler of deaths tries three cases in order: a player,
 * a rider nobody plays or his ride, and last a servant of a player.
 */
#include "realm/pets/riding.h"

#include <cmath>
#include <numbers>

#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/pet_orders.h"
#include "net/records/world.h"
#include "realm/fights/fights.h"
#include "realm/life/health.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/world/movement.h"

namespace realm {
namespace {

// However his horse came to him.
bool MaySitUp(const Entity& rider) {
  return rider.Alive() && !rider.KeepsStall();
}

}  // namespace

std::uint16_t Riding::Refusal(Client& client, std::uint32_t id) const {
  // The search goes through the client's own servants, so the id of somebody else's horse ends as
  // PetUnknown.
  const Servant* ride = Servants::Find(client, id);
  const Entity* body = realm_.Entities.Find(id);
  if (!ride || !body) return rules::PetUnknown;
  if (!rules::IsHired(ride->Kind)) return rules::PetCannot;
  if (!body->Alive()) return rules::PetFallen;
  if (!MaySitUp(*client.Body)) return rules::PetCannot;
  const Time now = realm_.Now();
  // Either may be walking, so both places are taken for the same moment. Exactly MountWithin still
  // counts as near.
  const bool near = Distance(body->Walk.PointAt(now), client.Body->Walk.PointAt(now)) <=
                    static_cast<float>(rules::MountWithin);
  return near ? std::uint16_t{0} : rules::PetTooFar;
}

// Distance and kind aren't tested here: Servants::ComeAlong calls this without Refusal.
void Riding::Mount(Client& client, std::uint32_t id) {
  Entity& rider = *client.Body;
  Entity* ride = realm_.Entities.Find(id);
  if (!ride || !MaySitUp(rider) || rider.Shown.RideId == id) return;
  if (rider.Shown.RideId != 0) Dismount(client);
  realm_.Use<Fights>().End(rider);
  realm_.Use<Movement>().Rise(rider);
  Seat(rider, id);
  // It comes to him, and both stand: what he has asked of his own legs is over.
  ride->SetAngle(rider.Angle());
  realm_.Use<Movement>().Put(*ride, rider.Walk.At(realm_.Now()));
}

void Riding::Seat(Entity& rider, std::uint32_t ride) const {
  // The message for getting off must name what he sat on: going from 7 to 0 tells false and 7.
  const std::uint32_t before = std::exchange(rider.Shown.RideId, ride);
  realm_.Entities.Tell(rider, net::RideChanged{rider.Id(), ride != 0, ride != 0 ? ride : before});
}

std::uint32_t Riding::GetOff(Entity& rider) const {
  const std::uint32_t ride = rider.Shown.RideId;
  if (ride == 0) return 0;
  // Neither goes on where the other one was on the way to.
  realm_.Use<Movement>().Stop(rider, rider.Angle());
  Seat(rider, 0);
  realm_.Entities.Tell(rider, net::EntityPlaced{{rider.Id(), rider.Walk.Goal(), rider.Angle()}});
  return ride;
}

void Riding::Dismount(Client& client) {
  Entity& rider = *client.Body;
  const std::uint32_t id = rider.Shown.RideId;
  if (id == 0) return;
  Entity* ride = realm_.Entities.Find(id);
  if (ride) {
    // Beside it, where the land has room for him.
    const net::Place at = ride->Walk.At(realm_.Now());
    rider.SetAngle(ride->Angle());
    // A full turn is 65,536, and a quarter turn more points to the left. With angle 16,384 that is
    // pi/2 + pi/2 = pi, so he lands at about -GetsOffBeside in x and 0 in y.
    const float left = static_cast<float>(ride->Angle()) * 2 * std::numbers::pi_v<float> / 65'536 +
                       std::numbers::pi_v<float> / 2;
    const net::Place beside =
        Aside(at, rules::GetsOffBeside * std::cos(left), rules::GetsOffBeside * std::sin(left));
    rider.Walk.StopAt(ToPlace(realm_.Ground.WayTo(at, beside).back()));
  } else {
    // The ride has no body any more, so he stops where his own walk has him.
    rider.Walk.StopAt(rider.Walk.At(realm_.Now()));
  }
  Seat(rider, 0);
  realm_.Entities.Tell(rider, net::EntityPlaced{{rider.Id(), rider.Walk.Goal(), rider.Angle()}});
  if (ride) realm_.Use<Movement>().Put(*ride, ride->Walk.At(realm_.Now()));
}

namespace {

constexpr std::chrono::seconds LiesDead{3};

// He has fallen, or the horse below him. Null: somebody plays him, or he doesn't ride.
Entity* MadeUpRider(Realm& realm, Entity& fallen) {
  // What has an owner may be a ride, so the owner is looked at; anybody else is taken for the
  // rider himself.
  Entity* rider = fallen.Shown.HasOwner ? realm.Entities.Find(fallen.Shown.OwnerId) : &fallen;
  if (!rider || !rider->Character || rider->Player || rider->Shown.RideId == 0) return nullptr;
  // A fallen creature of his that he doesn't sit on leaves him in the saddle.
  return rider == &fallen || rider->Shown.RideId == fallen.Id() ? rider : nullptr;
}

}  // namespace

void AddRiding(Realm& realm) {
  auto& riding = realm.Use<Riding>();
  realm.On<net::Ride>([&riding](Client& client, const net::Ride& wish) {
    constexpr std::uint16_t Rides = 0x8506;
    if (!wish.Mounts) return riding.Dismount(client);
    if (const std::uint16_t code = riding.Refusal(client, wish.PetId))
      return client.Send(net::RequestRefused{Rides, net::PetError::Messages, code});
    riding.Mount(client, wish.PetId);
  });
  // Whoever falls is thrown off, and so is the rider of a horse that falls. Only those who have a
  // scroll get up again.
  realm.Keep(realm.Use<Health>().Died.Subscribe([&realm, &riding](Entity* one, Entity*) {
    if (one->Player) return riding.Dismount(*one->Player);
    if (Entity* rider = MadeUpRider(realm, *one)) {
      // GetOff runs now, while the capture is made; the removal of the ride waits the three
      // seconds.
      realm.Clock.After(LiesDead,
                        [&realm, ride = riding.GetOff(*rider)] { realm.Entities.Remove(ride); });
      return;
    }
    Client* master = nullptr;
    const Servant* ride = realm.Use<Servants>().ServantOf(*one, master);
    // A servant with a scroll number that isn't hired is left lying, in its master's list.
    if (!ride || (ride->Number != 0 && !rules::IsHired(ride->Kind))) return;
    if (master->Body->Shown.RideId == one->Id()) riding.Dismount(*master);
    // The load falls at once, while the body is there to mark the spot.
    realm.Use<Servants>().Spill(*master, *ride);
    // Numbers are kept instead of pointers, as client and servant may both be gone in three
    // seconds.
    realm.Clock.After(LiesDead, [&realm, master = master->UniqueId(), id = one->Id()] {
      if (Client* client = realm.FindPlayer(master)) realm.Use<Servants>().LetGo(*client, id);
    });
  }));
}

}  // namespace realm
