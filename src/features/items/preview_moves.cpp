/*
 * Changes the inventory list of a character in place, as a move between slots would, without
 * sending anything. MovePreviewItem checks the target first and then joins stacks, splits one, or
 * moves the whole item, swapping places if something lies there. TakePreviewItem lowers a stack or
 * erases its entry, and also removes what a join has carried over.
 */
#include "features/items/preview_moves.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"

namespace features {

using net::InventoryItem;

namespace {

constexpr int kFirstBagSlot = 13, kFirstRing = 11, kSecondRing = 12;

InventoryItem* Find(net::OwnCharacterState& own, int slot) {
  const auto found = std::ranges::find(own.Inventory, slot, &InventoryItem::Slot);
  return found == own.Inventory.end() ? nullptr : &*found;
}

bool MayLie(const InventoryItem& item, const gamedata::ReferenceData& data, int slot) {
  if (slot >= kFirstBagSlot) return true;
  const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
  const int worn = row && row->AsItem() ? row->AsItem()->Slot : -1;
  // A worn slot takes only an item whose row names that slot, except that a row saying 11 also
  // fits 12. Without an item row worn is -1 and each slot below 13 refuses.
  return worn >= 0 && (worn == slot || (worn == kFirstRing && slot == kSecondRing));
}

}  // namespace

bool MovePreviewItem(net::OwnCharacterState& own, const gamedata::ReferenceData& data, int from,
                     int to, int count) {
  InventoryItem* item = Find(own, from);
  if (!item || from == to || to < 0 || to >= own.BagSize || !MayLie(*item, data, to)) return false;
  // A count of zero or less, or one above the stack, means the whole stack.
  if (count <= 0 || count > item->Count) count = item->Count;
  InventoryItem* other = Find(own, to);
  const gamedata::ObjectRow* row = data.ObjectById(item->RefId);
  const int most = row && row->AsItem() ? std::max(1, row->AsItem()->MaxStack) : 1;
  if (other && other->RefId == item->RefId && most > 1) {
    // With most 50, 45 lying there and 10 to move, 5 go over and 5 stay behind. A full stack
    // leaves nothing to move and refuses.
    const int moved = std::min(count, most - other->Count);
    if (moved <= 0) return false;
    other->Count = static_cast<std::uint16_t>(other->Count + moved);
    // moved is at least 1 here, which matters because 0 would take the whole stack.
    TakePreviewItem(own, from, moved);
    return true;
  }
  if (count < item->Count) {
    if (other) return false;
    InventoryItem part = *item;
    part.Slot = static_cast<std::uint8_t>(to);
    part.Count = static_cast<std::uint16_t>(count);
    item->Count = static_cast<std::uint16_t>(item->Count - count);
    // The source is lowered before this, because push_back may reallocate the list and leave item
    // dangling.
    own.Inventory.push_back(std::move(part));
    return true;
  }
  // In a swap the other thing must fit the slot this one leaves. It is checked before either slot
  // changes, so a refusal alters nothing.
  if (other && !MayLie(*other, data, from)) return false;
  if (other) other->Slot = static_cast<std::uint8_t>(from);
  item->Slot = static_cast<std::uint8_t>(to);
  return true;
}

void TakePreviewItem(net::OwnCharacterState& own, int slot, int count) {
  InventoryItem* item = Find(own, slot);
  if (!item) return;
  if (count > 0 && count < item->Count)
    item->Count = static_cast<std::uint16_t>(item->Count - count);
  else
    own.Inventory.erase(own.Inventory.begin() + (item - own.Inventory.data()));
}

}  // namespace features
