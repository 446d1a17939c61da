#include <map>

#include "gamedata/tables/item_wear.h"
#include "net/records/bag_rules.h"
#include "net/records/item_use.h"
#include "net/records/revival.h"
#include "net/records/world.h"
#include "realm/features.h"
#include "realm/fights/blows.h"
#include "realm/realm.h"
#include "rules/trade.h"

// Blows take from the weapon that strikes, and from one piece that the struck one wears. What is
// broken stays worn, and does nothing any more.
namespace realm {
namespace {

constexpr int BlowsForOne = 100;  // of what an item can take: a first sword lasts about an hour

// Kept with a character.
struct Strain {
  std::map<std::uint8_t, int> Blows;  // by the place where it is worn
  std::uint8_t LastStruck = 0;
};

bool Wears(const Realm& realm, const net::InventoryItem& item) {
  const gamedata::ObjectRow* row = realm.RowOf(item);
  return item.Slot < net::FirstBagSlot && item.Durability > 0 && row &&
         rules::MayBeRepaired(*row, item);
}

// At once: a moment later it may lie somewhere else.
void Tell(const Realm& realm, Client& client, const net::InventoryItem& item) {
  client.Send(net::ItemChanged{item});
  const gamedata::ObjectRow* row = realm.RowOf(item);
  if (gamedata::WearOf(item.Slot, row, item.Durability) ==
      gamedata::WearOf(item.Slot, row, item.Durability + 1))
    return;
  client.Send(net::StateSound{item.Slot, item.Durability,
                              static_cast<std::uint32_t>(row->AsItem()->MaxDurability)});
  if (item.Durability == 0) client.Send(StatsOf(*client.Character, realm.Tables));
}

void Strike(const Realm& realm, Client& client, std::uint8_t slot) {
  net::InventoryItem* item = net::ItemIn(client.Character->State.Inventory, slot);
  auto& strain = client.Character->Kept.Of<Strain>();
  if (!item || !Wears(realm, *item) || ++strain.Blows[slot] < BlowsForOne) return;
  strain.Blows[slot] = 0;
  --item->Durability;
  Tell(realm, client, *item);
}

// The pieces take their turns.
void StrikeClothes(const Realm& realm, Client& client) {
  auto& last = client.Character->Kept.Of<Strain>().LastStruck;
  for (int step = 1; step <= net::FirstBagSlot; ++step) {
    const auto slot = static_cast<std::uint8_t>((last + step) % net::FirstBagSlot);
    const net::InventoryItem* item = net::ItemIn(client.Character->State.Inventory, slot);
    if (slot == net::WeaponSlot || !item || !Wears(realm, *item)) continue;
    last = slot;
    return Strike(realm, client, slot);
  }
}

}  // namespace

void AddWear(Realm& realm) {
  realm.Keep(realm.Use<Blows>().Struck.Subscribe([&realm](Entity* one, Entity* by) {
    if (by->Player) Strike(realm, *by->Player, net::WeaponSlot);
    if (one->Player) StrikeClothes(realm, *one->Player);
  }));
}

}  // namespace realm
