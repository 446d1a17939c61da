/*
 * Lets a client call a pet, a ride or a soldier by an order, and send it away by the same order.
 * Servitude remembers for each owner and kind which entity is out, and tells clients of its coming
 * and going. A pet's bag moves between the character's open bags and PetBags, because the entity
 * id under which it is open changes with each call. Requests to move a ride are handled as the
 * rider's own, and the ride then takes over his walk.
 */
#include <map>

#include "net/guard/guard_values.h"
#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/pets.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Pets, rides and soldiers come when somebody calls them, and go when he calls again.
namespace sample {
namespace {

struct Servant {
  std::string_view Name;
  std::uint32_t RefId;
  std::uint32_t Health, Most;
  float Run;
  std::uint8_t Bag = 0;  // slots
};
// The order handlers keep references to these entries, so the table must stay at namespace scope.
// The names also choose the behaviour: whatever is neither "ride" nor "soldier" counts as a pet,
// "hare" included.
constexpr Servant Servants[] = {{"pet", 6106, 420, 650, 70},
                                {"ride", 2190, 700, 950, 100},
                                {"soldier", 1937, 340, 680, 48},
                                {"hare", 10369, 100, 100, 90, 28}};

// What they carry while they are away.
struct PetBags {
  // Keyed by RefId, which stays the same from one call to the next.
  std::map<std::uint32_t, net::Bag> ByRef;
};
constexpr float Walk = 16;

class Servitude {
 public:
  explicit Servitude(Realm& realm) : realm_(realm) {}

  void CallOrDismiss(Client& client, const Servant& servant) {
    // The first call inserts 0, which means "not out". Call and Dismiss write through this
    // reference, so the map is up to date without another lookup.
    std::uint32_t& id = called_[{client.UniqueId(), servant.RefId}];
    id != 0 ? Dismiss(client, servant, id) : Call(client, servant, id);
  }

  // Clears up after a client who leaves. It needs his body to be there still, and puts bags away
  // before it removes their pets.
  void LetGo(Client& client) {
    client.Body->Shown.RideId = 0;
    for (const Servant& servant : Servants)
      if (const auto found = called_.find({client.UniqueId(), servant.RefId});
          found != called_.end()) {
        // An id of 0 is left from an earlier dismissal: there is no entity to remove, only the
        // entry to erase.
        if (found->second != 0) {
          if (IsPet(servant)) PutAway(client, servant, found->second);
          realm_.Entities.Remove(found->second);
        }
        called_.erase(found);
      }
  }

 private:
  static bool IsRide(const Servant& servant) { return servant.Name == "ride"; }
  static bool IsSoldier(const Servant& servant) { return servant.Name == "soldier"; }

  static bool IsPet(const Servant& servant) { return !IsRide(servant) && !IsSoldier(servant); }

  static void PutAway(Client& client, const Servant& servant, std::uint32_t id) {
    // A pet without a bag has no entry here; extract then gives an empty node and nothing is
    // stored, but the client still hears that the pet is gone.
    auto carried = client.Character->State.Bags.extract({net::BagKind::Pet, id});
    if (!carried.empty())
      client.Character->Kept.Of<PetBags>().ByRef[servant.RefId] = std::move(carried.mapped());
    client.Send(net::PetGone{id});
  }

  // Writes the new id into called_ first, then adds the entity, and only then sends the messages
  // that refer to it. Soldiers and rides return early; what follows is for pets.
  void Call(Client& client, const Servant& servant, std::uint32_t& id) {
    id = realm_.Entities.NewId();
    net::SpawnRecord shown;
    shown.Kind = IsSoldier(servant) ? net::EntityKind::Monster : net::EntityKind::Pet;
    shown.RefId = servant.RefId;
    shown.UniqueId = id;
    shown.Position = client.Body->Walk.At(realm_.Now());
    // A ride appears exactly where its rider is, the others 12 units beside him.
    shown.Position.X += IsRide(servant) ? 0 : 12;
    shown.Hp = servant.Health;
    shown.MaxHp = servant.Most;
    shown.RunSpeed = servant.Run;
    shown.HasOwner = true;
    shown.OwnerId = client.UniqueId();
    shown.OwnerName = client.Character->State.Name;
    realm_.Entities.Add(shown);
    if (IsSoldier(servant)) return client.Send(net::GuildSoldier{id, servant.RefId});
    if (IsRide(servant)) {
      client.Body->Shown.RideId = id;
      realm_.Entities.Tell(*client.Body, net::RideChanged{client.UniqueId(), true, id});
      return realm_.Entities.Tell(*client.Body, net::SpeedChanged{id, Walk, servant.Run});
    }
    net::PetSummoned pet;
    pet.UniqueId = id;
    pet.RefId = servant.RefId;
    pet.Hp = servant.Health;
    pet.MaxHp = servant.Most;
    pet.Level = 1;
    pet.Name = "Bramble";
    if (servant.Bag > 0) {
      net::Bag& bag = client.Character->State.Bags[{net::BagKind::Pet, id}];
      // On the first call ByRef gives an empty bag. The size is therefore set from the table each
      // time, 28 for the hare.
      bag = client.Character->Kept.Of<PetBags>().ByRef[servant.RefId];
      pet.HasInventory = true;
      pet.BagSize = bag.Size = servant.Bag;
      pet.BagItems = bag.Items;
    }
    client.Send(pet);
  }

  // The messages and PutAway need the old id, so it becomes 0 only at the end; the next order then
  // calls the servant again.
  void Dismiss(Client& client, const Servant& servant, std::uint32_t& id) {
    if (IsSoldier(servant)) client.Send(net::GuildSoldier{id, 0});
    if (IsRide(servant)) {
      client.Body->Shown.RideId = 0;
      realm_.Entities.Tell(*client.Body, net::RideChanged{client.UniqueId(), false, id});
    }
    if (IsPet(servant)) PutAway(client, servant, id);
    realm_.Entities.Remove(id);
    id = 0;
  }

  Realm& realm_;
  // The value is the entity's id, or 0 while the servant is away.
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> called_;  // by owner and kind
};

}  // namespace

void AddServants(Realm& realm) {
  auto& all = realm.Use<Servitude>();
  for (const Servant& servant : Servants)
    realm.OnOrder(std::string(servant.Name), [&all, &servant](Client& client, const Order&) {
      all.CallOrDismiss(client, servant);
    });
  // Rider and ride go as one.
  const auto ask = [&realm](Client& client, const auto& way) {
    // Passes the wish on as the rider's plain walk, turn or stop. This has to come first: the ride
    // copies the walk that results, and would otherwise get the previous one.
    realm.Answer(client, net::OpcodeTable::Game().Build(way));
    if (Entity* ride = realm.Entities.Find(client.Body->Shown.RideId))
      ride->Walk = client.Body->Walk;
  };
  realm.On<net::RideWalk>(
      [ask](Client& client, const net::RideWalk& wish) { ask(client, wish.Way); });
  realm.On<net::RideTurn>(
      [ask](Client& client, const net::RideTurn& wish) { ask(client, net::Turn{wish.Angle}); });
  realm.On<net::RideStop>(
      [ask](Client& client, const net::RideStop& wish) { ask(client, net::Stop{wish.Angle}); });
  realm.Keep(realm.Left.Subscribe([&all](Client& client) { all.LetGo(client); }));
  realm.Keep(realm.Joined.Subscribe([](Client& client) {
    using enum net::GuardFeature;
    client.Send(net::GuardValue{static_cast<std::uint32_t>(InventoryPages), 0});
    client.Send(net::GuardValue{static_cast<std::uint32_t>(BerserkSeconds), 60});
  }));
}

}  // namespace sample
