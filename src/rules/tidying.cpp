/*
 * Plans how a bag is tidied, one move per call, and changes nothing itself: the caller carries the
 * move out and asks again with what then lies there, until no move comes back. Merging fills up
 * started stacks, compacting closes gaps before it sorts by kind, and emptying picks things for
 * the own bag. A RefId of 0 counts as an empty place in all three.
 */
#include "rules/tidying.h"

#include <algorithm>
#include <array>
#include <limits>
#include <tuple>
#include <vector>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "rules/tables.h"
#include "rules/trade_goods.h"

namespace rules {

using net::InventoryItem;

namespace {

constexpr int MostSlots = 255;

PlannedMove All(const InventoryItem& thing, int target) {
  return {thing.Slot, static_cast<std::uint8_t>(target), thing.Count};
}

// Things that the tables don't know get the greatest key and so go to the end. Type numbers 3, 1,
// 2 give (3 * 16 + 1) * 32 + 2 = 1570.
int SortKeyOf(const InventoryItem& thing, const Tables& tables) {
  const gamedata::ObjectRow* row = tables.Data().ObjectById(thing.RefId);
  return row ? ItemTypeSortKey(row->TypeId2, row->TypeId3, row->TypeId4)
             : std::numeric_limits<int>::max();
}

// The first of equal things that has room, and the next one that fits on it.
std::optional<PlannedMove> MergeOf(std::span<const InventoryItem* const> equal, int most) {
  // With at most 50 and stacks of 50, 30 and 40, the first is full and the second has room for 20,
  // so 20 of the third go there and 20 stay behind.
  for (std::size_t to = 0; to < equal.size(); ++to) {
    const int room = most - equal[to]->Count;
    if (room <= 0) continue;
    for (std::size_t from = to + 1; from < equal.size(); ++from)
      if (net::Joins(*equal[from], *equal[to]))
        return PlannedMove{equal[from]->Slot, equal[to]->Slot,
                           static_cast<std::uint16_t>(std::min<int>(room, equal[from]->Count))};
  }
  return {};
}

}  // namespace

std::optional<PlannedMove> PlanStackMerge(Things things, int slots, const Tables& tables) {
  std::vector<const InventoryItem*> all;
  all.reserve(things.size());
  for (const InventoryItem& thing : things)
    if (thing.RefId != 0 && thing.Slot < slots) all.push_back(&thing);
  std::ranges::sort(
      all, {}, [](const InventoryItem* thing) { return std::tuple(thing->RefId, thing->Slot); });
  std::optional<PlannedMove> first;
  for (auto begin = all.begin(); begin != all.end();) {
    const auto end = std::find_if(begin, all.end(), [&](const InventoryItem* thing) {
      return thing->RefId != (*begin)->RefId;
    });
    const auto kind = end - begin > 1 ? tables.ItemKindOf((*begin)->RefId) : std::nullopt;
    const auto merge =
        kind && kind->MostInStack > 1 ? MergeOf({begin, end}, kind->MostInStack) : std::nullopt;
    // Kinds come by RefId, not by place, so the lowest target among them is picked here.
    if (merge && (!first || merge->Target < first->Target)) first = merge;
    begin = end;
  }
  return first;
}

std::optional<PlannedMove> PlanCompactAndSort(Things things, int slots, const Tables& tables) {
  // A slot is one byte, so 256 places hold whatever it says, even beyond `slots`.
  std::array<const InventoryItem*, MostSlots + 1> lies{};
  for (const InventoryItem& thing : things)
    if (thing.RefId != 0) lies[thing.Slot] = &thing;
  const int end = std::clamp(slots, 0, MostSlots);
  int filled = 0;  // without a gap, from the first slot on
  while (filled < end && lies[filled]) ++filled;
  // Sorting waits until no gap is left, since the keys below need a thing in each slot.
  for (int slot = filled + 1; slot < end; ++slot)
    if (lies[slot]) return All(*lies[slot], filled);

  std::array<int, MostSlots> keys;
  for (int slot = 0; slot < filled; ++slot) keys[slot] = SortKeyOf(*lies[slot], tables);
  // From behind: where the least key after each slot lies, the first of equal ones.
  std::optional<PlannedMove> move;
  int least = filled - 1;
  // A later write replaces an earlier one, so the lowest slot with a smaller key behind it wins.
  // Keys 5, 3, 3 bring slot 1 to slot 0. Equal keys never move, or the planning would not end.
  for (int slot = filled - 2; slot >= 0; --slot) {
    if (keys[least] < keys[slot])
      move = All(*lies[least], slot);
    else
      least = slot;
  }
  return move;
}

std::optional<PlannedMove> PlanMoveToInventory(Things things, std::uint8_t free,
                                               const Tables& tables) {
  // Only known trade goods stay; a thing without a row is moved.
  const auto stays = [&tables](const InventoryItem& thing) {
    const gamedata::ObjectRow* row = tables.Data().ObjectById(thing.RefId);
    return thing.RefId == 0 || (row && IsTradeGood(*row));
  };
  const InventoryItem* first = nullptr;
  for (const InventoryItem& thing : things)
    if (!stays(thing) && (!first || thing.Slot < first->Slot)) first = &thing;
  if (!first) return {};
  return All(*first, free);
}

}  // namespace rules
