/*
 * Takes the messages and spoken orders by which players command, call, dismiss, rename and set up
 * their pets. Each handler looks the pet up among the player's own, refuses with a code if it
 * can't be done, and otherwise hands over to PetDeeds for deeds or to Servants for coming and
 * going. Settings are written into the pet's record here.
 */
#include "net/records/pet_orders.h"

#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/world.h"
#include "realm/pets/pet_deeds.h"
#include "realm/pets/riding.h"
#include "realm/realm.h"
#include "realm/things/item_uses.h"
#include "realm/things/possessions.h"

// What players tell their pets to do.
namespace realm {
namespace {

using net::PetRecord;
using Setting = net::PetSettingsAnswer::Setting;

// The pet that is meant; null: he has none such, and is told.
template <class Wish>
Servant* Meant(Client& client, const Wish& wish) {
  Servant* servant = Servants::Find(client, wish.PetId);
  // Those of kind None take no orders and are refused like pets that aren't there.
  if (servant && servant->Kind != rules::PetKind::None) return servant;
  // The opcode is found by the type of the wish, so the client learns which of its requests was
  // refused.
  client.Send(net::RequestRefused{net::OpcodeTable::Game().RowOf<Wish>().Opcode,
                                  net::PetError::Messages, rules::PetUnknown});
  return nullptr;
}

template <class Wish>
void Refuse(Client& client, std::uint16_t code) {
  client.Send(net::RequestRefused{net::OpcodeTable::Game().RowOf<Wish>().Opcode,
                                  net::PetError::Messages, code});
}

// Replaces all options at once, so callers that mean to change one must pass the others along. The
// answer carries the value now in force, or the code for an unknown pet.
void Set(Client& client, std::uint32_t id, Setting kind, std::uint32_t options) {
  net::PetSettingsAnswer answer{.Kind = kind, .PetId = id};
  if (Servant* servant = Servants::Find(client, id)) {
    answer.Value = servant->Pet.Options = options;
  } else {
    answer.Result = 2;
    answer.Code = rules::PetUnknown;
  }
  client.Send(answer);
}

void AddCommands(Realm& realm) {
  auto& deeds = realm.Use<PetDeeds>();
  realm.On<net::PetAttack>([&realm, &deeds](Client& client, const net::PetAttack& wish) {
    net::PetCommandAnswer answer{.Command = net::PetCommandAnswer::Order::Attack,
                                 .PetId = wish.PetId};
    Servant* servant = Servants::Find(client, wish.PetId);
    const Entity* target = realm.Entities.Find(wish.TargetId);
    constexpr std::uint16_t CannotAttackNow = 0x3020;
    // A target that isn't found is passed on as null, and RefusalOfAttack refuses it. With a code
    // of 0 both pointers are therefore there to be used.
    answer.Code = servant ? deeds.RefusalOfAttack(client, *servant, target) : CannotAttackNow;
    if (answer.Code == 0)
      deeds.Attack(*servant, *target);
    else
      answer.Result = 2;
    client.Send(answer);
  });
  realm.On<net::PetGrab>([&deeds](Client& client, const net::PetGrab& wish) {
    // Starts out as a failure, since it is only sent as one. If all goes well PetDeeds sends its
    // own answer later.
    net::PetCommandAnswer answer{.Result = 2, .PetId = wish.PetId, .ItemId = wish.ItemId};
    Servant* servant = Servants::Find(client, wish.PetId);
    const bool able = servant && servant->Kind == rules::PetKind::Gatherer;
    answer.Code = able ? deeds.Fetch(client, *servant, wish.ItemId, true) : rules::PetCannot;
    if (answer.Code != 0) client.Send(answer);  // else when it is there
  });
  realm.On<net::PetFollow>([&deeds](Client& client, const net::PetFollow& wish) {
    if (Servant* servant = Meant(client, wish)) deeds.Follow(*servant);
  });
}

void AddComingAndGoing(Realm& realm) {
  auto& servants = realm.Use<Servants>();
  realm.On<net::ListPets>(
      [&servants](Client& client, const net::ListPets&) { servants.TellAll(client); });
  // Unsummon is for the player's own pets and EndRide for hired ones; either refuses the other
  // sort. The two part in different ways: PutAway here, LetGo there.
  realm.On<net::Unsummon>([&servants](Client& client, const net::Unsummon& wish) {
    const Servant* servant = Meant(client, wish);
    if (!servant) return;
    if (rules::IsHired(servant->Kind)) return Refuse<net::Unsummon>(client, rules::PetCannot);
    servants.PutAway(client, wish.PetId);
  });
  realm.On<net::EndRide>([&servants](Client& client, const net::EndRide& wish) {
    const Servant* servant = Meant(client, wish);
    if (!servant) return;
    if (!rules::IsHired(servant->Kind)) return Refuse<net::EndRide>(client, rules::PetCannot);
    servants.LetGo(client, wish.PetId);
  });
}

// No message tells them of its name: they lose sight of it until they look again.
void LetOthersMeetAnew(const Realm& realm, const Client& master, std::uint32_t pet) {
  // Only those who had it in sight get the message, for erase returns 0 for the others. The master
  // is left out because he is told of the name directly.
  for (const Entity* one : realm.Entities.Players())
    if (one->Player != &master && one->Player->Sees.erase(pet) > 0)
      one->Player->Send(net::EntitiesDespawned{{pet}});
}

void AddSettings(Realm& realm) {
  realm.On<net::SetPetMode>([](Client& client, const net::SetPetMode& wish) {
    const Servant* servant = Servants::Find(client, wish.PetId);
    // Keeps every other option and changes only Aggressive. Without such a pet the value doesn't
    // matter, as Set refuses it.
    const std::uint32_t others = servant ? servant->Pet.Options & ~PetRecord::Aggressive : 0;
    Set(client, wish.PetId, Setting::Mode, others | (wish.Aggressive ? PetRecord::Aggressive : 0));
  });
  realm.On<net::SetPetOptions>([](Client& client, const net::SetPetOptions& wish) {
    // Taken as a whole, so Aggressive too becomes what the client sends.
    Set(client, wish.PetId, Setting::Options, wish.Options);
  });
  realm.On<net::RenamePet>([&realm](Client& client, const net::RenamePet& wish) {
    Servant* servant = Meant(client, wish);
    if (!servant) return;
    if (rules::IsHired(servant->Kind)) return Refuse<net::RenamePet>(client, rules::PetCannot);
    if (!rules::IsPetName(wish.Name)) return Refuse<net::RenamePet>(client, rules::PetNameRefused);
    // The record is changed first, then the body that others see, if there is one. The scroll
    // comes last and takes over the new name from the record.
    servant->Pet.Name = wish.Name;
    if (Entity* body = realm.Use<Servants>().BodyOf(*servant)) {
      body->Shown.Name = wish.Name;
      LetOthersMeetAnew(realm, client, body->Id());
    }
    net::PetUpdated told;
    told.PetId = wish.PetId;
    told.Kind = net::PetUpdated::Change::Name;
    told.Name = wish.Name;
    client.Send(told);
    Servants::TellScroll(client, *servant);
  });
}

// With his scroll, if he has one or has room for it.
void CallBySaying(Realm& realm, Client& client, const gamedata::ObjectRow& whom) {
  const rules::Tables& tables = realm.Tables;
  auto& inventory = client.Character->State.Inventory;
  // Scrolls count only in the bag, and only if their row calls this very creature.
  const auto callsHim = [&](const net::InventoryItem& item) {
    const gamedata::ObjectRow* row = realm.RowOf(item);
    return row && rules::WhomItCalls(*row, tables) == &whom && item.Slot >= net::FirstBagSlot;
  };
  auto scroll = std::ranges::find_if(inventory, callsHim);
  const bool lasts = !rules::IsHired(rules::PetKindOf(whom));
  // A new scroll is made only for a pet that lasts, when he has none yet and a slot is free.
  // Otherwise the pet comes without one.
  if (lasts && scroll == inventory.end() && net::FirstFreeSlot(client.Character->State))
    for (const gamedata::ObjectRow& item : tables.Items().All())
      if (rules::WhomItCalls(item, tables) == &whom &&
          realm.Use<Possessions>().Give(client, rules::NewItem(item, 0))) {
        // Searched anew, for Give has changed the inventory and the earlier iterator may no longer
        // hold.
        scroll = std::ranges::find_if(inventory, callsHim);
        break;
      }
  auto& servants = realm.Use<Servants>();
  // The hired one he has goes before another hired one comes; his own pets stay.
  if (const Servant* hired = Servants::HiredBy(client); hired && !lasts)
    servants.LetGo(client, hired->Id());
  const Servant& called =
      servants.Call(client, whom, lasts && scroll != inventory.end() ? &*scroll : nullptr);
  // A horse called like this is mounted at once.
  if (called.Kind == rules::PetKind::Ride) realm.Use<Riding>().Mount(client, called.Id());
}

}  // namespace

// "!pet", "!hare", "!ride", "!cart" and "!soldier" come, or go when they are called again; "!pet
// 23249" calls any other one.
void AddPetOrders(Realm& realm) {
  AddCommands(realm);
  AddComingAndGoing(realm);
  AddSettings(realm);
  constexpr std::pair<std::string_view, std::uint32_t> Known[] = {
      {"pet", 6106}, {"hare", 7493}, {"ride", 2190}, {"cart", 2183}, {"soldier", 1937}};
  for (const auto& [name, refId] : Known)
    realm.OnOrder(std::string(name), [&realm, refId](Client& client, const Order& order) {
      // A number after the word wins over the one in the table, so "!hare 6106" calls the same as
      // "!pet".
      const auto* whom = realm.Tables.Items().Find(order.Number(0, refId));
      if (!whom || !whom->AsCreature()) return;
      auto& servants = realm.Use<Servants>();
      // If one of the same row is out already, the order sends it away instead. It returns right
      // there, since the list being walked through changes when a pet leaves.
      for (const Servant& servant : Servants::Of(client))
        if (servant.Row == whom)
          return rules::IsHired(servant.Kind) ? servants.LetGo(client, servant.Id())
                                              : servants.PutAway(client, servant.Id());
      CallBySaying(realm, client, *whom);
    });
}

}  // namespace realm
