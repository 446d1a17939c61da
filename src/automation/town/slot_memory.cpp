#include "automation/town/slot_memory.h"

#include <algorithm>

#include "hud/hud_kit.h"
#include "net/records/bag_rules.h"

namespace automation {

void SlotMemory::Look(const net::OwnCharacterState& own, const hud::HudKit& kit) {
  constexpr auto InBag = static_cast<std::uint8_t>(net::QuickSlotKind::BagItem);
  std::array<const net::QuickSlotRecord*, net::QuickSlotCount> now{};
  for (const net::QuickSlotRecord& record : own.QuickSlots)
    if (record.Slot < now.size()) now[record.Slot] = &record;
  for (std::size_t slot = 0; slot < now.size(); ++slot) {
    Known& known = known_[slot];
    if (now[slot]) {
      const net::InventoryItem* item =
          now[slot]->Kind == InBag ? net::ThingOf(own, *now[slot]) : nullptr;
      known = item ? Known{item->RefId, now[slot]->Value} : Known{};
      continue;
    }
    if (known.Item == 0) continue;
    const auto same = [&known](const net::InventoryItem& item) {
      return item.Slot >= net::FirstBagSlot && item.RefId == known.Item;
    };
    const net::InventoryItem* there =
        net::ItemIn(own.Inventory, static_cast<int>(known.Place) + net::FirstBagSlot);
    if (there && same(*there)) {
      known = {};  // by hand
      continue;
    }
    const auto again = std::ranges::find_if(own.Inventory, same);
    if (again == own.Inventory.end()) continue;
    known.Place = again->Slot - net::FirstBagSlot;
    return kit.SetSlot(static_cast<int>(slot), InBag, known.Place);  // the slots are others now
  }
}

}  // namespace automation
