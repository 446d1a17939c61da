/*
 * Puts things and gold on the ground as entities, and ends them by a pickup or by time. The
 * methods that lay something down all lead to Show, which picks the place, keeps the item with the
 * entity and starts its timers; GiveTo and Dissolve read it back through ThingIn. Gold is an item
 * whose RefId is 0, with its amount in the shown record. Lay, LayGold and LayFor book what appears
 * in the Ledger, and Dissolve books what vanishes.
 */
#include "realm/things/drops.h"

#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/own_groups.h"
#include "realm/groups/parties.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/possessions.h"
#include "rules/trade_goods.h"
#include "world/entities/body_choice.h"

namespace realm {
namespace {

constexpr std::uint16_t TooFar = 0x1899, NotTheOwner = 0x189C;
constexpr float Reach = 50;
constexpr std::chrono::seconds Owned{30};
constexpr int Scatter = 8;  // around whoever dropped it

struct Unwanted {
  std::uint32_t By = 0;
};

}  // namespace

void Drops::Lay(const Entity& by, const net::InventoryItem& item, const Entity* owner) {
  realm_.Use<Ledger>().Appears(item, 0);
  Show(by, rules::DroppedThing(realm_.Tables, item), item, owner);
}

void Drops::LayGold(const Entity& by, std::uint64_t gold, const Entity* owner) {
  realm_.Use<Ledger>().Appears({}, gold);
  Show(by, rules::DroppedGold(gold), {}, owner);
}

void Drops::LayFor(const Entity& owner, const Entity& by, const net::InventoryItem& item) {
  realm_.Use<Ledger>().Appears(item, 0);
  Unload(owner, by, item);
}

// Books nothing by itself; LayFor does so before it calls this. Show fills in a DropperId only
// where it is 0, so the owner set here stays, though the place is still that of `by`.
void Drops::Unload(const Entity& owner, const Entity& by, const net::InventoryItem& item) {
  net::SpawnRecord shown = rules::DroppedThing(realm_.Tables, item);
  shown.DropperId = owner.Id();
  Show(by, std::move(shown), item, &owner);
}

void Drops::ThrowAway(const Entity& by, const net::InventoryItem& item) {
  // Unlike Lay, this books nothing as appearing. The id is kept with the thing for IsThrownAwayBy.
  Show(by, rules::DroppedThing(realm_.Tables, item), item, nullptr).Kept.Of<Unwanted>().By =
      by.Id();
}

void Drops::ThrowGoldAway(const Entity& by, std::uint64_t gold) {
  Show(by, rules::DroppedGold(gold), {}, nullptr).Kept.Of<Unwanted>().By = by.Id();
}

bool Drops::IsThrownAwayBy(Entity& thing, std::uint32_t id) {
  return thing.Kept.Of<Unwanted>().By == id;
}

Entity& Drops::Show(const Entity& by, net::SpawnRecord shown, const net::InventoryItem& item,
                    const Entity* owner) {
  // Whole steps to either side: Below(17) less 8 gives -8 to 8.
  const auto aside = [this] {
    return static_cast<float>(realm_.Dice.Below(2 * Scatter + 1) - Scatter);
  };
  // Rolled in two declarations, because C++ leaves the order open in which arguments are
  // evaluated: as arguments, east and north could swap their rolls.
  const float east = aside(), north = aside();
  shown.Position = realm_.Ground.OnGround(Aside(by.Walk.At(realm_.Now()), east, north));
  if (shown.DropperId == 0) shown.DropperId = by.Id();
  if (owner) {
    shown.HasOwner = true;
    shown.OwnerId = owner->Id();
    if (owner->Own()) shown.OwnerName = owner->Own()->Name;
  }
  Entity& thing = realm_.Entities.Add(std::move(shown));
  thing.Kept.Of<net::InventoryItem>() = item;
  // The timers hold the id and not the entity, which may have been picked up before they are due.
  // Each looks it up again. An owned thing is his for 30 seconds, then lies there for anybody for
  // the other 30 of LiesFor.
  const std::uint32_t id = thing.Id();
  if (owner)
    realm_.Clock.After(Owned, [this, id] {
      if (Entity* one = realm_.Entities.Find(id)) one->Shown.HasOwner = false;
    });
  realm_.Clock.After(LiesFor, [this, id] { Dissolve(id); });
  return thing;
}

void Drops::Dissolve(std::uint32_t id) {
  Entity* thing = realm_.Entities.Find(id);
  if (!thing || thing->Kind() != net::EntityKind::Item) return;
  const net::InventoryItem item = ThingIn(*thing);
  // An amount is passed on for gold alone; for a thing it would be booked as gold on top of the
  // item.
  realm_.Use<Ledger>().Vanishes(item, item.RefId == 0 ? thing->Shown.Amount : 0);
  realm_.Entities.Remove(id);
}

// Whoever has laid it there: as much of it as one sees.
net::InventoryItem Drops::ThingIn(Entity& lies) const {
  const net::InventoryItem& item = lies.Kept.Of<net::InventoryItem>();
  const net::SpawnRecord& shown = lies.Shown;
  const gamedata::ObjectRow* row = realm_.Tables.Items().Find(shown.RefId);
  // The item kept by Show comes first, with all its details. Without one, a thing is made up from
  // the shown record, at least one piece of it. Gold, or a row that is no item, gives back the
  // empty item, which callers read as gold.
  if (item.RefId != 0 || !row || !row->AsItem() || world::BodyChoice::IsGold(*row)) return item;
  net::InventoryItem seen =
      rules::NewItem(*row, 0, static_cast<std::uint16_t>(std::max(1u, shown.Amount)));
  seen.PlusLevel = shown.Plus;
  return seen;
}

// Trade goods belong into a cart.
bool Drops::TakeIn(Client& client, const net::InventoryItem& item) {
  const gamedata::ObjectRow* row = realm_.RowOf(item);
  if (!row || !rules::IsTradeGood(*row)) return realm_.Use<Possessions>().Give(client, item);
  const Servant* hired = Servants::HiredBy(client);
  // A transport without health doesn't count. The flag also picks the refusal: PetBagFull if there
  // is a living transport that couldn't load it, NotHere if there is none.
  const bool carries = hired && hired->Kind == rules::PetKind::Transport && hired->Pet.Hp > 0;
  if (carries && realm_.Use<Servants>().Load(client, *hired, item)) return true;
  client.Send(net::ItemMoved{
      {.Result = net::Result::Refused(carries ? rules::PetBagFull : rules::NotHere)}});
  return false;
}

void Drops::TellParty(const PracticeCharacter& finder, const net::InventoryItem& item,
                      std::uint64_t gold) const {
  net::PartyItemRecord found{
      .UniqueId = finder.State.UniqueId, .RefId = item.RefId, .Amount = gold};
  found.Gold = item.RefId == 0;
  // For a thing, the count replaces the gold passed in, so GiveTo can hand over the shown amount
  // in both cases.
  if (!found.Gold) found.Amount = std::max<std::uint16_t>(1, item.Count);
  realm_.Use<Parties>().TellOthers(finder, found);
}

void Drops::GiveTo(Client& client, std::uint32_t id) {
  const auto refuse = [&](std::uint16_t code) {
    client.Send(net::ItemMoved{{.Result = net::Result::Refused(code)}});
  };
  Entity* thing = realm_.Entities.Find(id);
  if (!thing || thing->Kind() != net::EntityKind::Item) return refuse(ItemGone);
  const net::SpawnRecord& shown = thing->Shown;
  if (net::PickRightOf(client.Character->State, shown) != net::PickRight::Free)
    return refuse(NotTheOwner);
  const Time now = realm_.Now();
  if (Distance(client.Body->Walk.PointAt(now), thing->Walk.PointAt(now)) > Reach)
    return refuse(TooFar);
  const net::InventoryItem item = ThingIn(*thing);
  // Lives until the method returns, and then books as found whatever has changed in the
  // character's gold and items. If TakeIn refuses, the thing stays on the ground for another try.
  const Ledger::Entry entry(client, Ledger::Found);
  if (item.RefId == 0)
    realm_.Use<Possessions>().GiveGold(client, shown.Amount);
  else if (!TakeIn(client, item))
    return;
  TellParty(*client.Character, item, shown.Amount);
  // This comes last, because `shown` refers to a part of the entity.
  realm_.Entities.Remove(id);
}

void AddDrops(Realm& realm) {
  auto& drops = realm.Use<Drops>();
  realm.On<net::PickUp>(
      [&drops](Client& client, const net::PickUp& wish) { drops.GiveTo(client, wish.UniqueId); });
  // "!as Isolde finds 61401 5": her party hears of it.
  realm.OnDeed("finds", [&drops, &realm](Entity& one, const Order& order) {
    // This only sends the news; nothing is put into the bag. Without a second number it is one
    // piece.
    const auto* row = realm.Tables.Items().Find(order.Number(0));
    if (one.Character && row && row->AsItem())
      drops.TellParty(*one.Character, rules::NewItem(*row, 0, order.Number<std::uint16_t>(1, 1)),
                      0);
  });
  // "!drop 61401": that lies beside him; "!drop 61401 owned": it belongs to whoever he faces.
  realm.OnOrder("drop", [&drops, &realm](Client& client, const Order& order) {
    const auto* row = realm.Tables.Items().Find(order.Number(0));
    if (!row || !row->AsItem()) return;
    // If he faces nobody, Find gives null and the thing has no owner.
    drops.Lay(*client.Body, rules::NewItem(*row, 0),
              order.Words.size() > 1 ? realm.Entities.Find(client.Selected) : nullptr);
  });
}

}  // namespace realm
