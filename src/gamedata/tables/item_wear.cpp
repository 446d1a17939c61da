/*
 * Judges the wear of one item from its slot, its type and the durability it has left.
 */
#include "gamedata/tables/item_wear.h"

#include "gamedata/tables/object_row.h"

namespace gamedata {

ItemWear WearOf(int slot, const ObjectRow* item, std::uint32_t durability) {
  constexpr int WearingSlots = 8, Item = 3, Equipment = 1, Jewels = 5, EuropeanJewels = 12;
  constexpr std::uint32_t Low = 6;
  // Only slots 0 to 7 can wear out; an empty slot, with a null item, counts as fine.
  if (slot < 0 || slot >= WearingSlots || !item || item->Creature || item->TypeId1 != Item ||
      item->TypeId2 != Equipment || item->TypeId3 == Jewels || item->TypeId3 == EuropeanJewels)
    return ItemWear::Fine;
  // Tested before the low limit, which 0 would meet too. Then 1 to 6 is near breaking and 7 is
  // fine.
  if (durability == 0) return ItemWear::Broken;
  return durability <= Low ? ItemWear::NearBreaking : ItemWear::Fine;
}

}  // namespace gamedata
