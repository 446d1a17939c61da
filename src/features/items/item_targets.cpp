/*
 * Finds the window that takes an item tapped in the bag and hands the item to it. FindOpen walks
 * the doors in the order of ItemTarget, and TakeItem relies on its answer.
 */
#include "features/items/item_targets.h"

#include "net/records/bag_rules.h"

namespace features {

namespace {

struct Row {
  std::string_view TitleKey, Title;
  bool TakesWorn;
};
// One row for each ItemTarget, in the same order, as both are read with one index. The assertion
// in FindOpen compares the counts, 10 and 10, but can't notice swapped rows.
constexpr Row Rows[] = {
    {"", "", true},
    {"UIIT_STT_EXCHANGE", "Exchange", false},
    {"UIIT_STT_SELL", "Sell", false},
    {"UIIT_STT_GUILD_WAREHOUSE", "Guild storage", false},
    {"UIIT_STT_STORAGEROOM", "Storage", false},
    {"UIIT_STT_ALCHEMY", "Alchemy", true},
    {"UIIT_STT_ALCHEMY", "Alchemy", true},
    {"UIIT_CTL_STALL_REGISTER", "Register", false},
    {"", "Attribute grant", true},
    {"", "To the pet", false},
};

}  // namespace

ItemTargets::Open ItemTargets::FindOpen() const {
  static_assert(std::size(Rows) == Count);
  for (std::size_t i = 0; i < Count; ++i)
    if (doors_[i].Take && doors_[i].IsOpen())
      return {&doors_[i], Rows[i].TitleKey, Rows[i].Title,
              Rows[i].TakesWorn || doors_[i].TakesWorn()};
  return {};
}

bool ItemTargets::TakeItem(const net::InventoryItem& item) const {
  const Open open = FindOpen();
  // Slots below FirstBagSlot hold what is worn; such an item needs a target that takes worn
  // things.
  if (!open || (item.Slot < net::FirstBagSlot && !open.TakesWorn)) return false;
  open.Way->Take(item);
  return true;
}

}  // namespace features
