/*
 * Tells whether a region, a silk price or a thing in the bag suits trade without the seller, and
 * changes nothing.
 */
#include "rules/market.h"

#include <limits>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "gamedata/tables/region_sound_table.h"
#include "net/records/bag_rules.h"
#include "rules/stalls.h"
#include "rules/tables.h"

namespace rules {

bool IsTown(const gamedata::ReferenceData& data, std::uint16_t region) {
  constexpr std::uint16_t Dungeon = 0x8000;
  // The highest bit marks regions below the ground, so 0x8001 is turned away before the table is
  // asked.
  if ((region & Dungeon) != 0) return false;
  return !data.Areas->KnowsTowns() || data.Areas->IsTownRegion(region);
}

bool MayCostSilk(std::uint32_t price, std::uint16_t count) {
  // Divides instead of multiplying, so nothing overflows: for 3 pieces the highest price is
  // 715827882. The count is tested first, before it divides.
  return price > 0 && count > 0 && price <= std::numeric_limits<std::int32_t>::max() / count;
}

std::uint16_t RefusalOfListing(const net::OwnCharacterState& own, const Tables& tables,
                               std::uint8_t slot) {
  // Has to come first: the item below is dereferenced without a check of its own.
  if (const std::uint16_t code = RefusalOfGoods(own, tables, slot)) return code;
  const net::InventoryItem& item = *net::ItemIn(own.Inventory, slot);
  return MarketGroupOf(tables.Items().Find(item.RefId), tables) == 0 ? StallListsNoSuch
                                                                     : std::uint16_t{0};
}

}  // namespace rules
