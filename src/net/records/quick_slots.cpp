/*
 * Works out which slot a place of the bar shows, what a slot accepts, and keeps the entries true
 * to the inventory. Entries lie unsorted in a vector and are found by slot number; an empty slot
 * has none. After a move `FollowMove` has to run before `ForgetGone`, which would otherwise drop
 * the entry of a thing that has merely left its place.
 */
#include "net/records/quick_slots.h"

#include <algorithm>

#include "net/records/bag_rules.h"

namespace net {
namespace {

constexpr int RowLength = 4, PageLength = 8;
// Pages 0 to 2 fill slots 5 to 28; the retired row, 29 to 32, pushes the last page to 33 through
// 40.
constexpr int FirstPageSlot = 5, FirstRetiredSlot = 29, LastPageSlot = 33;

QuickSlotRecord EntryOf(std::uint8_t itemSlot) {
  if (itemSlot < FirstBagSlot)
    return {0, static_cast<std::uint8_t>(QuickSlotKind::WornItem), itemSlot};
  return {0, static_cast<std::uint8_t>(QuickSlotKind::BagItem),
          static_cast<std::uint32_t>(itemSlot - FirstBagSlot)};
}
bool Same(const QuickSlotRecord& a, const QuickSlotRecord& b) {
  return a.Kind == b.Kind && a.Value == b.Value;
}

}  // namespace

QuickSlotRow RowOfSlot(int slot) {
  const bool retired = slot >= FirstRetiredSlot && slot < FirstRetiredSlot + RowLength;
  if ((slot >= 1 && slot <= RowLength) || retired) return QuickSlotRow::Consumables;
  return slot > RowLength && slot < FirstExtraSlot ? QuickSlotRow::Page : QuickSlotRow::Anything;
}

bool RowTakes(QuickSlotRow row, QuickSlotKind kind, int typeId1, int typeId2) {
  constexpr int Item = 3, Consumable = 3;
  using enum QuickSlotKind;
  if (kind == Empty || row == QuickSlotRow::Anything) return true;
  if (row == QuickSlotRow::Consumables)
    return kind == BagItem && typeId1 == Item && typeId2 == Consumable;
  return kind == Skill || kind == Action || kind == PetCommand;
}

// On page 1, place 4 gives 5 + 8 + 4 - 4 = 13; on page 3 it gives 33.
int SlotAtPlace(int place, int page) {
  if (place < RowLength) return place + 1;
  const int first = page == QuickSlotPages - 1 ? LastPageSlot : FirstPageSlot + page * PageLength;
  return first + place - RowLength;
}

const InventoryItem* ThingOf(const OwnCharacterState& own, const QuickSlotRecord& record) {
  const bool inBag = record.Kind == static_cast<std::uint8_t>(QuickSlotKind::BagItem);
  if (!inBag && record.Kind != static_cast<std::uint8_t>(QuickSlotKind::WornItem)) return nullptr;
  // Stops values beyond the bag before they are cast to a signed index.
  if (record.Value >= own.BagSize) return nullptr;
  return ItemIn(own.Inventory, static_cast<int>(record.Value) + (inBag ? FirstBagSlot : 0));
}

QuickSlotRecord RecordOf(const std::vector<QuickSlotRecord>& slots, int slot) {
  const auto found = std::ranges::find(slots, slot, &QuickSlotRecord::Slot);
  return found == slots.end() ? QuickSlotRecord{static_cast<std::uint8_t>(slot)} : *found;
}

// Erasing first keeps one entry to a slot; a record of kind 0 therefore just clears its slot.
void SetRecord(std::vector<QuickSlotRecord>& slots, const QuickSlotRecord& record) {
  std::erase_if(slots, [&](const QuickSlotRecord& old) { return old.Slot == record.Slot; });
  if (record.Kind != 0) slots.push_back(record);
}

bool MoveRetiredRow(std::vector<QuickSlotRecord>& slots) {
  bool changed = false;
  for (int i = 0; i < RowLength; ++i) {
    QuickSlotRecord old = RecordOf(slots, FirstRetiredSlot + i);
    // An entry whose new slot is taken stays where it was: 30 goes to 2 only if 2 is empty.
    if (old.Kind == 0 || RecordOf(slots, 1 + i).Kind != 0) continue;
    SetRecord(slots, {old.Slot});
    old.Slot = static_cast<std::uint8_t>(1 + i);
    SetRecord(slots, old);
    changed = true;
  }
  return changed;
}

bool FollowMove(OwnCharacterState& own, const ItemMoveRecord& moved) {
  if (!moved.Result.Done() || moved.Kind != MoveKind::Inside) return false;
  // Expects the inventory after the move: something left at the source means a swap or a split
  // stack.
  const InventoryItem* left = ItemIn(own.Inventory, moved.Source);
  const InventoryItem* there = ItemIn(own.Inventory, moved.Target);
  // Only a part of it went; two rings of a kind have changed places.
  if (!there || (left && Joins(*left, *there))) return false;
  const QuickSlotRecord from = EntryOf(moved.Source), to = EntryOf(moved.Target);
  bool changed = false;
  for (QuickSlotRecord& record : own.QuickSlots) {
    // Each entry is rewritten at most once per pass, so in a swap the two don't turn back into
    // each other.
    const bool went = Same(record, from), came = left && Same(record, to);
    if (!went && !came) continue;
    record.Kind = went ? to.Kind : from.Kind;
    record.Value = went ? to.Value : from.Value;
    changed = true;
  }
  return changed;
}

bool ForgetGone(OwnCharacterState& own) {
  return std::erase_if(own.QuickSlots, [&own](const QuickSlotRecord& record) {
           const auto kind = static_cast<QuickSlotKind>(record.Kind);
           // `ThingOf` is null for skills and actions too, so the kind is tested first to keep
           // those.
           return (kind == QuickSlotKind::BagItem || kind == QuickSlotKind::WornItem) &&
                  !ThingOf(own, record);
         }) > 0;
}

}  // namespace net
