/*
 * Chooses the inventory item that best meets a need. Choose drops whatever IsOf, the states to be
 * cured or the caller's `may` rule out, then keeps the item with the lowest rank.
 */
#include "automation/hunt/auto_potion_rules.h"

#include <tuple>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/own_character.h"
#include "rules/influences.h"
#include "rules/pets.h"

namespace automation::AutoPotionRules {

// Pet remedies too must have 3 as their first two type ids; a cure may have any TypeId4.
bool IsOf(const gamedata::ObjectRow& item, Kind kind) {
  constexpr int Draught = 1, Cure = 2, Red = 1, Blue = 2;
  if (item.TypeId1 != 3 || item.TypeId2 != 3) return false;
  switch (kind) {
    case Kind::Health:
      return item.TypeId3 == Draught && item.TypeId4 == Red;
    case Kind::Mana:
      return item.TypeId3 == Draught && item.TypeId4 == Blue;
    case Kind::Cure:
      return item.TypeId3 == Cure;
    case Kind::PetHealth:
      return rules::PetAidOf(item) == rules::PetAid::Remedy;
  }
  return false;
}

const net::InventoryItem* Choose(const net::OwnCharacterState& own,
                                 const gamedata::ReferenceData& data, const Need& need,
                                 const std::function<bool(const net::InventoryItem&)>& may) {
  const net::InventoryItem* found = nullptr;
  // What was paid for with real money is dearer than any gold; of one kind the smallest stack goes.
  std::tuple<bool, std::int64_t, bool, std::int64_t, int> least;
  for (const net::InventoryItem& item : own.Inventory) {
    const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
    const std::uint32_t ended = row ? rules::CuredBy(*row) & need.States : 0;
    if (!row || !row->AsItem() || !IsOf(*row, need.For) || (need.For == Kind::Cure && ended == 0) ||
        !may(item))
      continue;
    // Taken at once, even if too weak, but only after passing the checks above.
    if (need.Chosen != 0 && item.RefId == need.Chosen) return &item;
    const std::int64_t strength = row->AsItem()->ScrollValue;
    const bool enough = need.For == Kind::Cure ? ended == need.States
                                               : static_cast<std::uint64_t>(strength) >= need.Lacks;
    // Compared from left to right. If 150 lacks, 200 and 300 both rank before 120, and price
    // decides between them, not strength; if 500 lacks, the negated strength puts 300 first.
    const std::tuple rank(!enough, enough ? 0 : -strength, row->MallItem, row->AsItem()->Price,
                          static_cast<int>(item.Count));
    // Until something is found, `least` holds no real rank. On a tie the earlier item stays.
    if (found && rank >= least) continue;
    found = &item;
    least = rank;
  }
  return found;
}

}  // namespace automation::AutoPotionRules
