/*
 * Turns the things of a bag into entries for a grid of slots, one per thing and in the same order,
 * each with its picture, a warning frame if needed and its reuse group.
 */
#include "features/items/grid_items.h"

#include "features/items/item_mark.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/reuse_rule.h"
#include "hud/kit/bag_items.h"

namespace features {

std::vector<hud::ItemGrid::Item> GridItems(const gamedata::GameDataContext& data,
                                           const std::vector<net::InventoryItem>& things,
                                           const net::OwnCharacterState* own) {
  std::vector<hud::ItemGrid::Item> items;
  items.reserve(things.size());
  for (const net::InventoryItem& thing : things) {
    hud::ItemGrid::Item item{.Thing = thing, .Shown = hud::SlotItemOf(data, thing)};
    // Every mark but None gives the same bad frame.
    if (own && InventoryItemMark(data, thing, own) != ItemMark::None)
      item.Shown.Frame = hud::SlotFrame::Bad;
    // A thing whose row isn't found keeps the default group.
    if (const auto* row = data.Data().ObjectById(thing.RefId))
      item.ReuseGroup = gamedata::ReuseRuleOf(*row).Group;
    items.push_back(std::move(item));
  }
  return items;
}

}  // namespace features
