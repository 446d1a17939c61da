/*
 * Plans the buying of trade goods into a transport's bag and their sale out of it, with the same
 * Trade answer and price rules as the ordinary merchants. Loading pays the taxed shop price and
 * tries the stacks on a copy of the pet's bag; unloading pays the usual selling price times a
 * percentage. Neither changes the character.
 */
#include "rules/trade_goods.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/shop_table.h"
#include "net/records/bag_rules.h"
#include "rules/laid_out.h"
#include "rules/pets.h"
#include "rules/tables.h"
#include "rules/things.h"

namespace rules {

using gamedata::ObjectRow;
using net::InventoryItem;
using net::ItemMoveRecord;
using net::MoveKind;

namespace {

Trade Refused(std::uint16_t code) {
  return {{{.Result = net::Result::Refused(code)}}};
}

}  // namespace

bool IsTradeGood(const ObjectRow& item) {
  return item.TypeId1 == 3 && item.TypeId2 == 3 && item.TypeId3 == 8 && item.TypeId4 == 2;
}

// Rounded down for each piece, before the count: 150 at 85 percent is 127, so three bring 381 and
// not 382. A percentage below 0 counts as 0.
std::int64_t TradePriceOf(const ObjectRow& good, int percent) {
  return SellPriceOf(good) * std::max(0, percent) / 100;
}

Trade PlanLoading(const net::OwnCharacterState& own, const Tables& tables,
                  const gamedata::ShopGood& good, const net::ItemMove& wish, int tax) {
  const ObjectRow* row = tables.Data().ObjectById(good.RefId);
  const auto carried = own.Bags.find({net::BagKind::Pet, wish.PetId});
  // The wish must name a pet whose bag is known, and only goods sold for gold are loaded.
  if (!row || !IsTradeGood(*row) || good.PaidIn != gamedata::Currency::Gold || wish.Count == 0 ||
      carried == own.Bags.end())
    return Refused(ItemGone);
  const std::int64_t price = PriceOf(good, tax) * wish.Count;
  if (static_cast<std::uint64_t>(price) > FreeGold(own)) return Refused(NotEnoughGold);
  const int stack = std::max(1, row->AsItem()->MaxStack);
  net::Bag bag = carried->second;  // to try what fits
  Trade trade{.Moves = {}, .Gold = -price};
  // Each stack gets its own record, while the gold stands once for all of them. Laying it into the
  // copy before looking for the next slot keeps two stacks from being given the same place. If one
  // doesn't fit, the whole purchase is refused.
  for (int left = good.Count * wish.Count; left > 0;) {
    const int count = std::min(left, stack);
    InventoryItem item = NewItem(*row, 0, static_cast<std::uint16_t>(count));
    if (const auto slot = SlotFor(bag, tables, item)) item.Slot = *slot;
    if (!LayInto(bag, tables, item)) return Refused(PetBagFull);
    trade.Moves.push_back({.Kind = MoveKind::BuyIntoTransport,
                           .Target = item.Slot,
                           .Count = item.Count,
                           .Item = *net::ItemIn(bag.Items, item.Slot),
                           .PetId = wish.PetId,
                           .Tab = wish.Tab,
                           .ShopSlot = wish.ShopSlot});
    left -= count;
  }
  return trade;
}

Trade PlanUnloading(const net::OwnCharacterState& own, const Tables& tables,
                    const net::ItemMove& wish, int percent) {
  const auto* carried = net::FindItems(own, {net::BagKind::Pet, wish.PetId});
  const InventoryItem* item = carried ? net::ItemIn(*carried, wish.Source) : nullptr;
  const ObjectRow* row = item ? tables.Data().ObjectById(item->RefId) : nullptr;
  if (!row || wish.Count == 0) return Refused(ItemGone);
  // Other things may lie in the bag too, but they are not sold this way.
  if (!IsTradeGood(*row)) return Refused(NotHere);
  const std::uint16_t count = std::min(wish.Count, std::max<std::uint16_t>(1, item->Count));
  return {{{.Kind = MoveKind::SellFromTransport,
            .Source = wish.Source,
            .Count = count,
            .PetId = wish.PetId}},
          TradePriceOf(*row, percent) * count};
}

}  // namespace rules
