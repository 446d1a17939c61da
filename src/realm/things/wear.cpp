#include <map>
#include <set>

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
  std::set<std::uint8_t> Untold;
};

bool Wears(const Realm& realm, const net::InventoryItem& item) {
  const gamedata::ObjectRow* row = realm.RowOf(item);
  return item.Slot < net::FirstBagSlot && item.Durability > 0 && row &&
         rules::MayBeRepaired(*row, item);
}

void Strike(const Realm& realm, Client& client, std::uint8_t slot) {
  net::InventoryItem* item = net::ItemIn(client.Character->State.Inventory, slot);
  auto& strain = client.Character->Kept.Of<Strain>();
  if (!item || !Wears(realm, *item) || ++strain.Blows[slot] < BlowsForOne) return;
  strain.Blows[slot] = 0;
  --item->Durability;
  strain.Untold.insert(slot);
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

void Tell(const Realm& realm, Client& client) {
  bool broken = false;
  for (const std::uint8_t slot :
       std::exchange(client.Character->Kept.Of<Strain>().Untold, std::set<std::uint8_t>())) {
    const net::InventoryItem* item = net::ItemIn(client.Character->State.Inventory, slot);
    const gamedata::ObjectRow* row = item ? realm.RowOf(*item) : nullptr;
    if (!row) continue;
    client.Send(net::ItemChanged{*item});
    const auto now = gamedata::WearOf(slot, row, item->Durability);
    if (now == gamedata::WearOf(slot, row, item->Durability + 1)) continue;
    client.Send(net::StateSound{slot, item->Durability,
                                static_cast<std::uint32_t>(row->AsItem()->MaxDurability)});
    broken |= item->Durability == 0;
  }
  if (broken) client.Send(StatsOf(*client.Character, realm.Tables));
}

}  // namespace

void AddWear(Realm& realm) {
  realm.Keep(realm.Use<Blows>().Struck.Subscribe([&realm](Entity* one, Entity* by) {
    if (by->Player) Strike(realm, *by->Player, net::WeaponSlot);
    if (one->Player) StrikeClothes(realm, *one->Player);
  }));
  realm.Clock.Every(std::chrono::seconds(1), [&realm] {
    for (const Entity* player : realm.Entities.Players()) Tell(realm, *player->Player);
    return true;
  });
}

}  // namespace realm
