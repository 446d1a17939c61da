#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/items/bag.h"
#include "features/targets/targeting.h"
#include "hud/windows/inventory/inventory_window.h"

namespace dice {
namespace {

const net::InventoryItem* AnyThing(Player& player) {
  const net::InventoryItem* item = player.Any(player.Own().Inventory);
  if (item) player.With = fmt::format("{} in slot {}", item->RefId, item->Slot);
  return item;
}

// Worn, used, sold, stored: whatever is open decides.
bool TapThing(Player& player) {
  const net::InventoryItem* item = AnyThing(player);
  if (!item) return false;
  player.Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*item));
  return true;
}

bool MoveThing(Player& player) {
  const net::InventoryItem* item = AnyThing(player);
  if (!item) return false;
  const int slot = player.Dice.Integer(13, std::max(14, int{player.Own().BagSize}));
  const int count = player.OneIn(3) ? player.Dice.Integer(0, item->Count + 1) : 0;
  player.With += fmt::format(" to {}, {} of it", slot, count);
  player.Get<features::Bag>().MoveInventoryItem(net::InventoryItem(*item), slot, count);
  return true;
}

bool DropThing(Player& player) {
  const net::InventoryItem* item = AnyThing(player);
  if (!item) return false;
  player.Get<features::Bag>().AskDropItem(net::InventoryItem(*item));
  return true;
}

bool PickUp(Player& player) {
  if (player.Anybody([](const auto& one) { return one.Kind() == net::EntityKind::Item; }) == 0)
    return false;
  player.Get<features::Targeting>().PickUpNearest();
  return true;
}

constexpr Deed Rows[] = {{"tap a thing", 16, TapThing},
                         {"move a thing", 8, MoveThing},
                         {"drop a thing", 2, DropThing},
                         {"pick up", 30, PickUp}};

}  // namespace

std::span<const Deed> ThingDeeds() {
  return Rows;
}

}  // namespace dice
