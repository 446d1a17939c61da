/*
 * Plays what he does with the things in his bag and on the ground: tapping, using, moving,
 * dropping and picking up. The deeds draw a thing, note it in player.With for the report, and hand
 * it to the bag or another service. None of them sets an expectation, so they serve to stir up the
 * state for the rest. The bag gets copies, since the drawn pointer leads into the inventory.
 */
#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/items/bag.h"
#include "features/items/pick_ups.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/windows/inventory/inventory_window.h"

namespace dice {
namespace {

// Also sets With, which MoveThing later adds to. With an empty inventory it returns null and
// leaves With as it was.
const net::InventoryItem* AnyThing(Player& player) {
  const net::InventoryItem* item = player.Any(player.Own().Inventory);
  if (item) player.With = fmt::format("{} in slot {}", item->RefId, item->Slot);
  return item;
}

// Worn, used, sold, stored: whatever is open decides. Some tap the next before the first is there.
bool TapThing(Player& player) {
  const net::InventoryItem* item = AnyThing(player);
  if (!item) return false;
  // A new thing is drawn after each tap, because the last pointer may no longer fit an inventory
  // that has changed. If nothing is left, the loop ends early.
  for (int taps = player.OneIn(3) ? 3 : 1; taps > 0 && item; --taps, item = AnyThing(player))
    player.Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*item));
  return true;
}

// Anything that can be used: another kind every few minutes, so that he has it by then.
bool TryThing(Player& player) {
  constexpr double Lasts = 120;  // seconds
  constexpr int Things = 3, Used = 3;
  std::vector<std::uint32_t> kinds;
  // The list is built in the order of the table on each call, so an index that Fancy keeps means
  // the same kind again.
  for (const auto& row : player.Get<gamedata::GameDataContext>().Data().Objects->All())
    if (row.TypeId1 == Things && row.TypeId2 == Used && row.AsItem()) kinds.push_back(row.Id);
  if (kinds.empty() || !player.Hud().Chat) return false;
  player.UseThing(kinds[player.Fancy(kinds.size(), Lasts)]);
  player.SayYes();
  return true;
}

bool MoveThing(Player& player) {
  const net::InventoryItem* item = AnyThing(player);
  if (!item) return false;
  // The max keeps the range from turning round: with a BagSize of 0 it is still 13 to 14.
  const int slot = player.Dice.Integer(13, std::max(14, int{player.Own().BagSize}));
  // Two times in three the count is 0. Otherwise up to the whole stack can come: 5 pieces give
  // Integer(0, 6).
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
  // Only asks whether any item lies about; which one he takes is left to PickUpNearest.
  if (player.Anybody([](const auto& one) { return one.Kind() == net::EntityKind::Item; }) == 0)
    return false;
  player.Get<features::PickUps>().PickUpNearest();
  return true;
}

constexpr Deed Rows[] = {{"tap a thing", 16, TapThing},
                         {"try a thing", 8, TryThing},
                         {"move a thing", 8, MoveThing},
                         {"drop a thing", 2, DropThing},
                         {"pick up", 30, PickUp}};

}  // namespace

std::span<const Deed> ThingDeeds() {
  return Rows;
}

}  // namespace dice
