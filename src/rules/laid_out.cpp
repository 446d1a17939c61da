/*
 * Flags per slot decide whether a thing of the bag may be used or moved, and gold on offer is held
 * back alike.
 */
#include "rules/laid_out.h"

#include <algorithm>

#include "net/records/bag_rules.h"
#include "net/records/exchange.h"

namespace rules {

// Slots before the bag or past the end of the flags count as free, which also keeps the index in
// range.
bool IsLaidOut(const net::OwnCharacterState& own, int slot) {
  return slot >= net::FirstBagSlot && slot < static_cast<int>(own.LaidOut.size()) &&
         own.LaidOut[static_cast<std::size_t>(slot)];
}

bool IsAtHand(const net::OwnCharacterState& own, const net::InventoryItem& item) {
  return item.Slot >= net::FirstBagSlot && !IsLaidOut(own, item.Slot);
}

bool Disturbs(const net::OwnCharacterState& own, const net::ItemMove& wish) {
  const net::BagWay* way = net::WayOf(wish.Kind);
  const bool outOfBag = way ? way->From == net::BagKind::Own : wish.PetId == 0;
  return (outOfBag && IsLaidOut(own, wish.Source)) ||
         (way && way->To == net::BagKind::Own && IsLaidOut(own, wish.Target));
}

std::uint64_t FreeGold(const net::OwnCharacterState& own) {
  // The smaller of both is taken off, as unsigned gold would wrap: 100 held and 150 offered leave
  // 0.
  return own.Gold - std::min(own.Gold, own.Exchange->OwnGold);
}

}  // namespace rules
