/*
 * Lets a client call a pet, a ride or a soldier with a typed order, and send it away with the same
 * one. AddServants shares one Servitude between the handler of orders and that of clients who
 * leave; its map of ids tells whether an order means Call or Dismiss. What a client wishes for his
 * ride is built anew as a plain way, turn or stop and given to the realm to answer for that
 * client. Whoever enters is also sent two guard values.
 */
#include <map>
#include <memory>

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
  std::string_view Order;
  std::uint32_t RefId;
  std::uint32_t Health, Most;
  float Run;
};
constexpr Servant Servants[] = {
    {"/pet", 6106, 420, 650, 70}, {"/ride", 2190, 700, 950, 100}, {"/soldier", 1937, 340, 680, 48}};
constexpr float Walk = 16;

class Servitude {
 public:
  explicit Servitude(Realm& realm) : realm_(realm) {}

  bool Obey(Client& client, std::string_view said) {
    for (const Servant& servant : Servants) {
      if (said != servant.Order) continue;
      // The first order of a kind makes an entry of 0, which stands for nobody out. The id is a
      // reference into the map, so Call and Dismiss change the entry itself: one "/pet" finds 0
      // and stores a new id, the next finds that id and sets it back to 0.
      std::uint32_t& id = called_[{client.UniqueId(), servant.RefId}];
      id != 0 ? Dismiss(client, servant, id) : Call(client, servant, id);
      return true;
    }
    return false;
  }

  // Uses find, so that leaving adds no entries for servants who were never called. An entry of 0
  // belongs to one who was dismissed before; it is erased without an announcement.
  void LetGo(Client& client) {
    for (const Servant& servant : Servants)
      if (const auto found = called_.find({client.UniqueId(), servant.RefId});
          found != called_.end()) {
        if (found->second != 0) realm_.Announce(net::EntitiesDespawned{{found->second}}, &client);
        called_.erase(found);
      }
  }

 private:
  static bool IsRide(const Servant& servant) { return servant.Order == "/ride"; }
  static bool IsSoldier(const Servant& servant) { return servant.Order == "/soldier"; }

  void Call(Client& client, const Servant& servant, std::uint32_t& id) {
    // The id is stored first because the spawn and the messages after it name the servant by it.
    id = realm_.NewUniqueId();
    net::SpawnRecord shown;
    shown.Kind = IsSoldier(servant) ? net::EntityKind::Monster : net::EntityKind::Pet;
    shown.RefId = servant.RefId;
    shown.UniqueId = id;
    shown.Position = client.Body->At(std::chrono::steady_clock::now());
    // A ride stands exactly where its owner is, as he mounts it at once below; the others appear
    // 12 to the side.
    shown.Position.X += IsRide(servant) ? 0 : 12;
    shown.Hp = servant.Health;
    shown.MaxHp = servant.Most;
    shown.RunSpeed = servant.Run;
    shown.HasOwner = true;
    shown.OwnerId = client.UniqueId();
    shown.OwnerName = client.Character->State.Name;
    realm_.Announce(net::EntitiesSpawned{{shown}});
    // Soldier and ride return early with messages of their own, so what follows the two branches
    // is for the pet alone.
    if (IsSoldier(servant)) return client.Send(net::GuildSoldier{id, servant.RefId});
    if (IsRide(servant)) {
      realm_.Announce(net::RideChanged{client.UniqueId(), true, id});
      return realm_.Announce(net::SpeedChanged{id, Walk, servant.Run});
    }
    net::PetSummoned pet;
    pet.UniqueId = id;
    pet.RefId = servant.RefId;
    pet.Hp = servant.Health;
    pet.MaxHp = servant.Most;
    pet.Level = 1;
    pet.Name = "Bramble";
    client.Send(pet);
  }

  void Dismiss(Client& client, const Servant& servant, std::uint32_t& id) {
    // A soldier's end is told by the same message as his coming, with 0 in place of the kind.
    // These messages, and the one for a rider getting off, go out before the servant despawns,
    // while clients still know the id.
    if (IsSoldier(servant)) client.Send(net::GuildSoldier{id, 0});
    if (IsRide(servant)) realm_.Announce(net::RideChanged{client.UniqueId(), false, id});
    if (!IsRide(servant) && !IsSoldier(servant)) client.Send(net::PetGone{id});
    realm_.Announce(net::EntitiesDespawned{{id}});
    // Comes last, since the messages above read the id through this same reference.
    id = 0;
  }

  Realm& realm_;
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> called_;  // by owner and kind
};

}  // namespace

void AddServants(Realm& realm) {
  // The handlers hold copies of the pointer, which keep the Servitude alive after this function
  // returns.
  auto all = std::make_shared<Servitude>(realm);
  realm.OnOrder([all](Client& client, std::string_view said) { return all->Obey(client, said); });
  // Rider and ride go as one.
  const auto ask = [&realm](Client& client, const auto& way) {
    realm.Answer(client, net::OpcodeTable::Game().Build(way));
  };
  realm.On<net::RideWalk>(
      [ask](Client& client, const net::RideWalk& wish) { ask(client, wish.Way); });
  realm.On<net::RideTurn>(
      [ask](Client& client, const net::RideTurn& wish) { ask(client, net::Turn{wish.Angle}); });
  realm.On<net::RideStop>(
      [ask](Client& client, const net::RideStop& wish) { ask(client, net::Stop{wish.Angle}); });
  realm.Keep(realm.Left.Subscribe([all](Client& client) { all->LetGo(client); }));
  realm.Keep(realm.Entered.Subscribe([](Client& client) {
    using enum net::GuardFeature;
    client.Send(net::GuardValue{static_cast<std::uint32_t>(InventoryPages), 0});
    client.Send(net::GuardValue{static_cast<std::uint32_t>(BerserkSeconds), 60});
  }));
}

}  // namespace sample
