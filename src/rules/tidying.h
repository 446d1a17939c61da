#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "net/records/items.h"

// How a bag is put in order: one move after another, each planned from what lies there now.
namespace rules {

class Tables;

struct PlannedMove {
  std::uint8_t Source = 0, Target = 0;
  std::uint16_t Count = 0;
  bool operator==(const PlannedMove&) const = default;
};
using Things = std::span<const net::InventoryItem>;

// Each of them answers the next move in a bag of so many slots; none: nothing is left to do.
std::optional<PlannedMove> PlanStackMerge(Things things, int slots, const Tables& tables);
// Closes the gaps, then lays equal kinds beside each other.
std::optional<PlannedMove> PlanCompactAndSort(Things things, int slots, const Tables& tables);
// Out of it into that free slot of the own bag; trade goods stay.
std::optional<PlannedMove> PlanMoveToInventory(Things things, std::uint8_t free,
                                               const Tables& tables);

// By the last three type numbers.
constexpr int ItemTypeSortKey(int type2, int type3, int type4) {
  return ((type2 & 3) * 16 + (type3 & 15)) * 32 + (type4 & 31);
}

}  // namespace rules
