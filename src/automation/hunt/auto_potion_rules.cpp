#include "automation/hunt/auto_potion_rules.h"

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "rules/influences.h"
#include "rules/pets.h"

namespace automation::AutoPotionRules {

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
                                 const gamedata::ReferenceData& data, Kind kind,
                                 std::uint32_t chosen, std::uint32_t states) {
  const net::InventoryItem* found = nullptr;
  for (const net::InventoryItem& item : own.Inventory) {
    const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
    if (item.Slot < net::FirstBagSlot || !row || !IsOf(*row, kind) ||
        (kind == Kind::Cure && (rules::CuredBy(*row) & states) == 0))
      continue;
    if (chosen != 0 && item.RefId == chosen) return &item;
    if (!found || item.Count < found->Count) found = &item;
  }
  return found;
}

}  // namespace automation::AutoPotionRules
