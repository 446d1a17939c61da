/*
 * Finds out which sets somebody wears completely and what changes between two such lists. A caller
 * takes WholeSets before and after a change of clothes and hands both to SetChanges, which
 * compares them by set number alone.
 */
#include "rules/worn_sets.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/records/bag_rules.h"
#include "rules/tables.h"

namespace rules {

using gamedata::ObjectRow;
using net::SetItemBuff;

std::vector<const ObjectRow*> ThingsOfSet(const gamedata::ReferenceData& data,
                                          std::string_view code) {
  std::vector<const ObjectRow*> things;
  // Things without a set have an empty code, so an empty one would gather all of them as if they
  // belonged together.
  if (!code.empty())
    for (const ObjectRow& row : data.Objects->All())
      if (row.AsItem() && row.AsItem()->SetCode == code) things.push_back(&row);
  return things;
}

bool IsWorn(const net::OwnCharacterState& own, std::uint32_t refId) {
  return std::ranges::any_of(own.Inventory, [refId](const net::InventoryItem& item) {
    return item.Slot < net::FirstBagSlot && item.RefId == refId;
  });
}

std::vector<SetItemBuff> WholeSets(const net::OwnCharacterState& own, const Tables& tables) {
  std::vector<SetItemBuff> whole;
  for (const net::InventoryItem& item : own.Inventory) {
    const ObjectRow* row =
        item.Slot < net::FirstBagSlot ? tables.Data().ObjectById(item.RefId) : nullptr;
    if (!row || !row->AsItem() || row->AsItem()->SetCode.empty()) continue;
    const auto things = ThingsOfSet(tables.Data(), row->AsItem()->SetCode);
    // The first thing in table order names the set, so each worn piece leads to the same number
    // and the set is listed once. The second number is that of the worn piece met first.
    const std::uint32_t id = things.front()->Id;
    if (std::ranges::find(whole, id, &SetItemBuff::SetId) == whole.end() &&
        std::ranges::all_of(things, [&own](const ObjectRow* one) { return IsWorn(own, one->Id); }))
      whole.push_back({id, row->Id});
  }
  return whole;
}

std::vector<SetItemBuff> SetChanges(const std::vector<SetItemBuff>& before,
                                    const std::vector<SetItemBuff>& now) {
  std::vector<SetItemBuff> changes;
  const auto isIn = [](const std::vector<SetItemBuff>& all, std::uint32_t id) {
    return std::ranges::find(all, id, &SetItemBuff::SetId) != all.end();
  };
  // Ended sets come first, marked by a 0 as their second number. From set 10 to set 20 the answer
  // is 10 with 0, then 20 as it stands in `now`.
  for (const SetItemBuff& one : before)
    if (!isIn(now, one.SetId)) changes.push_back({one.SetId, 0});
  for (const SetItemBuff& one : now)
    if (!isIn(before, one.SetId)) changes.push_back(one);
  return changes;
}

}  // namespace rules
