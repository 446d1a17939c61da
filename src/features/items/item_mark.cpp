/*
 * Picks the one mark a piece of equipment gets, with the strongest reason first: it can't be worn,
 * then how far it is worn down. Without a row, an own character or the equipment class there is no
 * mark.
 */
#include "features/items/item_mark.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/item_wear.h"
#include "gamedata/tables/object_row.h"
#include "net/records/own_character.h"
#include "rules/things.h"

namespace features {

ItemMark InventoryItemMark(const gamedata::GameDataContext& data, const net::InventoryItem& item,
                           const net::OwnCharacterState* own) {
  const gamedata::ObjectRow* row = data.Data().ObjectById(item.RefId);
  if (!row || !own || item.Class != net::ItemClass::Equipment) return ItemMark::None;
  if (!rules::MayWear(*own, *row)) return ItemMark::CannotBeWorn;
  // Things without a durability of their own leave before WearOf is asked, so a durability of 0
  // doesn't mark them as broken.
  if (row->AsItem()->MaxDurability <= 0) return ItemMark::None;
  switch (gamedata::WearOf(row->AsItem()->Slot, row, item.Durability)) {
    case gamedata::ItemWear::Broken:
      return ItemMark::Broken;
    case gamedata::ItemWear::NearBreaking:
      return ItemMark::NearBreaking;
    default:
      return ItemMark::None;
  }
}

}  // namespace features
