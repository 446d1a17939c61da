/*
 * Turns a drop on a quick slot into calls of the HUD's SetSlot. DropOn sorts the cargo: an entry
 * carried from another quick slot goes to MoveQuickSlot, anything else to DropOnQuickSlot. Nothing
 * is stored here; the present entries are read from the own character's records.
 */
#include "hud/panels/quick_slots/quick_slot_moves.h"

#include "net/records/bag_rules.h"
#include "net/records/quick_slots.h"

namespace hud {

using net::QuickSlotKind;

void QuickSlotMoves::DropOn(int slot, const ItemDragState::Cargo& cargo) const {
  if (cargo.From == DragSource::QuickSlot)
    MoveQuickSlot(cargo.Slot, slot);
  else
    DropOnQuickSlot(slot, cargo);
}

void QuickSlotMoves::DropOnQuickSlot(int slot, const ItemDragState::Cargo& cargo) const {
  if (cargo.From == DragSource::Entry) return hud_.SetSlot(slot, cargo.Kind, cargo.Id);
  if (cargo.From != DragSource::BagItem || cargo.Bag != net::BagId{}) return;
  // One numbering holds worn things and the bag. From FirstBagSlot on, the stored value counts
  // from the bag's start, so FirstBagSlot + 2 is stored as 2.
  const std::uint8_t item = cargo.Item.Slot;
  if (item < net::FirstBagSlot)
    hud_.SetSlot(slot, static_cast<std::uint8_t>(QuickSlotKind::WornItem), item);
  else
    hud_.SetSlot(slot, static_cast<std::uint8_t>(QuickSlotKind::BagItem),
                 static_cast<std::uint32_t>(item - net::FirstBagSlot));
}

void QuickSlotMoves::MoveQuickSlot(int from, int to) const {
  const net::OwnCharacterState* own = hud_.OwnCharacter();
  if (!own || from < 0 || from == to) return;
  const net::QuickSlotRecord moved = net::RecordOf(own->QuickSlots, from);
  if (to < 0) {
    if (moved.Kind != 0) hud_.SetSlot(from, 0, 0);
    return;
  }
  // Both records are copied before the first SetSlot, so writing `to` can't change what goes back
  // into `from`.
  const net::QuickSlotRecord there = net::RecordOf(own->QuickSlots, to);
  if (hud_.SlotFits && (!hud_.SlotFits(to, moved.Kind, moved.Value) ||
                        !hud_.SlotFits(from, there.Kind, there.Value)))
    return;
  hud_.SetSlot(to, moved.Kind, moved.Value);
  hud_.SetSlot(from, there.Kind, there.Value);
}

}  // namespace hud
