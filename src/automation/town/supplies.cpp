#include "automation/town/supplies.h"

#include <algorithm>

#include "automation/hunt/auto_potion_rules.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "rules/journeys.h"
#include "rules/laid_out.h"
#include "rules/skill_use.h"

namespace automation {

using gamedata::ObjectRow;
using Wish = TownLoopSettings::Purchase;

namespace {

Supply KindOf(const Wish& wish) {
  return static_cast<Supply>(wish.Kind);
}

}  // namespace

bool IsOf(Supply kind, const ObjectRow& item) {
  constexpr int Consumable = 3, Arrows = 4;
  using Draught = AutoPotionRules::Kind;
  switch (kind) {
    case Supply::Health:
      return AutoPotionRules::IsOf(item, Draught::Health);
    case Supply::Mana:
      return AutoPotionRules::IsOf(item, Draught::Mana);
    case Supply::Cure:
      return AutoPotionRules::IsOf(item, Draught::Cure);
    case Supply::Ammunition:
      return item.TypeId2 == Consumable && item.TypeId3 == Arrows;
    case Supply::ReturnScroll:
      return rules::LeadsHome(item) && !item.MallItem;
    case Supply::None:
    case Supply::Other:
      return false;
  }
  return false;
}

bool IsWished(const Wish& wish, const ObjectRow& item) {
  if (wish.Count <= 0 || KindOf(wish) == Supply::None) return false;
  return wish.Item != 0 ? item.Id == wish.Item : IsOf(KindOf(wish), item);
}

bool HasUseFor(const net::OwnCharacterState& own, const gamedata::ReferenceData& data,
               const Wish& wish, const ObjectRow& item) {
  return IsWished(wish, item) && (wish.Item != 0 || KindOf(wish) != Supply::Ammunition ||
                                  rules::IsShotFrom(rules::WornWeaponKind(own, data), item));
}

int CountOf(const net::OwnCharacterState& own, const gamedata::ReferenceData& data, Supply kind) {
  const Wish any{.Kind = static_cast<int>(kind), .Count = 1};
  int count = 0;
  for (const net::InventoryItem& item : own.Inventory) {
    const ObjectRow* row = data.ObjectById(item.RefId);
    if (row && rules::IsAtHand(own, item) && HasUseFor(own, data, any, *row)) count += item.Count;
  }
  return count;
}

// What he has asked for, or has used so far, else the cheapest.
const ShopOffer* ShoppingTrip::Choose(const Wish& wish) const {
  const std::uint32_t held = wish.Item != 0 ? wish.Item : Held[static_cast<std::size_t>(wish.Kind)];
  const ShopOffer* found = nullptr;
  for (const ShopOffer& offer : Offers) {
    const ObjectRow* row = Data.ObjectById(offer.Item);
    if (!row || !HasUseFor(Own, Data, wish, *row)) continue;
    if (!found ||
        std::pair(offer.Item != held, offer.Price) < std::pair(found->Item != held, found->Price))
      found = &offer;
  }
  return found;
}

std::vector<SupplyPurchase> ShoppingTrip::Plan() const {
  constexpr int FirstPart = 4;  // of the list
  // What he has of each wish, and what fits into a stack that has begun.
  struct Shelf {
    const Wish* For;
    const ShopOffer* Offer;
    int Stack, Has = 0, Room = 0;
  };
  std::vector<Shelf> shelves;
  for (const Wish& wish : Wishes)
    if (const ShopOffer* offer = Choose(wish)) {
      const int stack = std::max(1, Data.ObjectById(offer->Item)->AsItem()->MaxStack);
      Shelf& shelf = shelves.emplace_back(&wish, offer, stack);
      for (const net::InventoryItem& item : Own.Inventory) {
        const ObjectRow* row = Data.ObjectById(item.RefId);
        if (item.Slot < net::FirstBagSlot || !row || !HasUseFor(Own, Data, wish, *row)) continue;
        shelf.Has += std::max<int>(1, item.Count);
        if (item.RefId == offer->Item) shelf.Room = std::max(shelf.Room, stack - item.Count);
      }
    }
  std::ranges::stable_sort(shelves, {}, [](const Shelf& shelf) { return shelf.For->Kind; });
  std::vector<SupplyPurchase> plan;
  std::int64_t gold = Gold;
  int free = net::CountFreeBagSlots(Own);
  for (const int part : {FirstPart, 1})
    for (Shelf& shelf : shelves) {
      const int wanted = (shelf.For->Count + part - 1) / part;
      while (shelf.Has < wanted && (shelf.Room > 0 || free > 0)) {
        // A stack is filled before another one begins: so a quick slot keeps its own.
        const bool begins = shelf.Room == 0;
        int count = std::min(wanted - shelf.Has, begins ? shelf.Stack : shelf.Room);
        if (shelf.Offer->Price > 0)
          count = static_cast<int>(std::min<std::int64_t>(count, gold / shelf.Offer->Price));
        if (count <= 0) break;
        free -= begins;
        shelf.Room = (begins ? shelf.Stack : shelf.Room) - count;
        shelf.Has += count;
        gold -= shelf.Offer->Price * count;
        plan.push_back({KindOf(*shelf.For), shelf.Offer, count});
      }
    }
  return plan;
}

}  // namespace automation
