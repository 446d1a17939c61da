#pragma once

#include "hud/hud_callbacks.h"
#include "hud/kit/item_drag.h"

namespace hud {

// What it means to let something go over a quick slot, or to pull a slot's entry away.
class QuickSlotMoves {
 public:
  explicit QuickSlotMoves(const HudCallbacks& hud) : hud_(hud) {}

  // An item or a deed from a window, or the entry of another slot.
  void DropOn(int slot, const ItemDragState::Cargo& cargo) const;
  // Onto another slot they change places, if both fit there; -1: it is thrown away.
  void MoveQuickSlot(int from, int to) const;

 private:
  void DropOnQuickSlot(int slot, const ItemDragState::Cargo& cargo) const;
  const HudCallbacks& hud_;
};

}  // namespace hud
