/*
 * Turns an item of a bag into what its slot draws, from the item itself and its row in the game's
 * tables.
 */
#include "hud/kit/bag_items.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"

namespace hud {

SlotItem SlotItemOf(const gamedata::GameDataContext& data, const net::InventoryItem& item) {
  SlotItem shown{.RefId = item.RefId, .Count = item.Count, .Plus = item.PlusLevel};
  const gamedata::ObjectRow* row = data.Data().ObjectById(item.RefId);
  // Without an item's row the slot still gets its number, count and plus.
  if (!row || !row->AsItem()) return shown;
  shown.Frame = row->Class >= 2   ? SlotFrame::Rare
                : row->Class == 1 ? SlotFrame::Fine
                                  : SlotFrame::Plain;
  // Durability 0 means broken only for equipment that can wear at all.
  shown.Broken = item.Class == net::ItemClass::Equipment && item.Durability == 0 &&
                 row->AsItem()->MaxDurability > 0;
  return shown;
}

}  // namespace hud
