/*
 * Holds the rules of stalls: which prices and things are allowed, whether a buyer can take an
 * offer, where goods go and what state a stall is in. Refusals are numbers, with 0 for yes, and
 * the first check that fails decides which one is given.
 */
#include "rules/stalls.h"

#include <algorithm>
#include <limits>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/market_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "net/records/bag_rules.h"
#include "rules/bag_moves.h"
#include "rules/exchanges.h"
#include "rules/laid_out.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace rules {

bool MayCost(std::uint64_t price, std::uint16_t count) {
  // Dividing the limit instead of multiplying the price keeps the check itself from overflowing.
  // For a count of 2 the highest price is 4611686018427387903.
  return price > 0 && count > 0 && price <= UnpayablePrice(count);
}

std::uint64_t UnpayablePrice(std::uint16_t count) {
  constexpr std::uint64_t FullPurse = std::numeric_limits<std::int64_t>::max();
  // A count of 0 is taken as 1, which avoids a division by zero.
  return FullPurse / std::max<std::uint16_t>(1, count);
}

std::uint16_t RefusalOfGoods(const net::OwnCharacterState& own, const Tables& tables,
                             std::uint8_t slot) {
  const net::InventoryItem* item = net::ItemIn(own.Inventory, slot);
  if (!item) return ItemGone;
  if (slot < net::FirstBagSlot || IsLaidOut(own, slot)) return CannotLieThere;
  const gamedata::ObjectRow* row = tables.Data().ObjectById(item->RefId);
  // A thing whose row is unknown is refused like one that may not be traded.
  return row && MayBeTraded(*row, *item, TradedBy::Stall) ? std::uint16_t{0} : NotThisThing;
}

std::uint32_t MarketGroupOf(const gamedata::ObjectRow* thing, const Tables& tables) {
  if (!thing) return 0;
  const auto rows = tables.Data().MarketGroups->Of(thing->TypeId1);
  // The first row that lists the thing wins, so the order of the rows matters.
  const auto found = std::ranges::find_if(
      rows, [thing](const gamedata::MarketGroupRow& row) { return row.Lists(*thing); });
  return found == rows.end() ? 0 : found->Group;
}

Purchase RefusalOfPurchase(const net::OwnCharacterState& buyer, const Tables& tables,
                           const net::StallInfo& stall, std::uint8_t slot) {
  if (!stall.Operating) return StallRests;
  const net::StallSlot* goods = stall.Find(slot);
  if (!goods) return GoodsGone;
  // The product in TotalOf can't overflow for prices that MayCost has let through.
  if (TotalOf(*goods) > FreeGold(buyer)) return TooLittleGold;
  return PlanGain(buyer, tables, goods->Item) ? May : NoRoom;
}

int FreeStallPlace(const net::StallInfo& stall, int wanted) {
  constexpr int Places = net::StallPlaces;
  // The default of -1 fails the range check and leads straight to the search for the lowest free
  // place.
  if (wanted >= 0 && wanted < Places && !stall.Find(wanted)) return wanted;
  for (int place = 0; place < Places; ++place)
    if (!stall.Find(place)) return place;
  return -1;
}

StallReadiness ReadinessOf(const net::StallInfo& own) {
  if (!own.Open || !own.Own) return StallReadiness::None;
  if (!own.Operating) return StallReadiness::SetUp;
  return own.Slots.empty() ? StallReadiness::Empty : StallReadiness::Sells;
}

}  // namespace rules
