#pragma once

#include <array>
#include <vector>

#include "hud/kit/item_slot.h"
#include "net/records/items.h"

namespace gamedata {
class GameDataContext;
}

namespace hud {

// An item as its slot shows it.
SlotItem SlotItemOf(const gamedata::GameDataContext& data, const net::InventoryItem& item);

// The items of a bag by their slots, for one pass.
class BagView {
 public:
  explicit BagView(const std::vector<net::InventoryItem>* items) {
    if (!items) return;
    for (const net::InventoryItem& item : *items) slots_[item.Slot] = &item;
  }
  const net::InventoryItem* At(int slot) const {
    return slot >= 0 && slot < 256 ? slots_[static_cast<std::size_t>(slot)] : nullptr;
  }

 private:
  std::array<const net::InventoryItem*, 256> slots_{};
};

}  // namespace hud
