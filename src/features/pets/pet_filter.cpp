/*
 * Decides which things on the ground a gathering pet may fetch. PetFilterKindOf sorts an object
 * row into a kind, and Takes holds that kind against the stored bit mask.
 */
#include "features/pets/pet_filter.h"

#include "gamedata/tables/object_row.h"
#include "rules/trade_goods.h"

namespace features {

using enum PetFilter::Kind;

void PetFilter::Set(Kind kind, bool on) {
  const std::uint64_t bit = std::uint64_t{1} << static_cast<int>(kind);
  mask_ = on ? mask_ | bit : mask_ & ~bit;
}

bool PetFilter::Takes(Kind kind, bool ownDrop) const {
  // Clears bits 0 and 1, the two switches, and leaves the kinds. Mask 1 has no kind chosen and
  // takes all but trade goods; mask 5 has bit 2 set as well and takes gold alone.
  constexpr std::uint64_t Choices = ~std::uint64_t{3};
  if (!Has(PicksUp) || (Has(OwnDrops) && !ownDrop)) return false;
  return (mask_ & Choices) == 0 ? kind != TradeGoods : Has(kind);
}

PetFilter::Kind PetFilterKindOf(const gamedata::ObjectRow& row) {
  constexpr int Equipment = 1, Stackable = 3;
  if (row.TypeId2 == Equipment) {
    // Asked before the type, so a rare weapon counts as Rare and not as Weapons.
    if (row.CodeName.find("_RARE") != std::string::npos) return Rare;
    switch (row.TypeId3) {
      case 4:
        return Shields;
      case 5:
      case 12:
        return Jewels;
      case 6:
        return Weapons;
      default:
        return Armour;
    }
  }
  if (row.TypeId2 != Stackable) return Others;
  if (rules::IsTradeGood(row)) return TradeGoods;
  if (row.CodeName.starts_with("ITEM_Q")) return QuestItems;
  switch (row.TypeId3) {
    case 1:
    case 2:
      return Potions;
    case 3:
      return Scrolls;
    case 4:
      return Ammunition;
    case 5:
      return row.TypeId4 == 0 ? Gold : Others;
    case 10:
      return row.TypeId4 == 1 ? Elixirs : Materials;
    case 11:
      return row.TypeId4 == 1 ? Stones : Materials;
    default:
      return Others;
  }
}

}  // namespace features
