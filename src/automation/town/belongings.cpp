/*
 * Decides which things in the bag a trip to town may sell or put into storage. The constructor
 * reads the character's state once and marks slots in two sets: what is at hand, and gear better
 * than what he wears. MayBeSold and MayBeStored look at those marks first and then at the rules
 * for the kind of thing, which IsForSale and IsForStorage also answer alone. The marks go by slot,
 * so an object of this class is good only until the bag changes.
 */
#include "automation/town/belongings.h"

#include <algorithm>
#include <vector>

#include "automation/town/supplies.h"
#include "features/pets/pet_filter.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/panels/weapon_sets/weapon_set_store.h"
#include "net/records/bag_rules.h"
#include "net/records/quick_slots.h"
#include "rules/basic_attack.h"
#include "rules/laid_out.h"
#include "rules/pets.h"
#include "rules/skill_use.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "rules/trade.h"

namespace automation {

using gamedata::ObjectRow;
using net::InventoryItem;

namespace {

// Each kind of the pet filter has its own bit in the player's marks: kind 3 is marked if kinds
// holds 8.
bool IsMarked(std::uint64_t kinds, const ObjectRow& row) {
  return (kinds >> static_cast<int>(features::PetFilterKindOf(row)) & 1) != 0;
}

bool IsOfQuest(const ObjectRow& row) {
  return features::PetFilterKindOf(row) == features::PetFilter::Kind::QuestItems;
}

// What he uses out there, such as a hammer of the mall.
bool IsTool(const ObjectRow& row) {
  constexpr int Consumable = 3, OfTheMall = 13;
  return rules::CallsPet(row) ||
         features::PetFilterKindOf(row) == features::PetFilter::Kind::Scrolls ||
         (row.TypeId2 == Consumable && row.TypeId3 == OfTheMall);
}

// An empty slot or a thing without a degree gives 0, so any gear of degree 1 or more beats it.
int DegreeOf(const ObjectRow* row) {
  return row && row->AsItem() ? row->AsItem()->Degree : 0;
}

}  // namespace

Belongings::Belongings(const Owner& owner) : owner_(owner) {
  KeepWhatIsAtHand();
  KeepBetterGear();
}

void Belongings::KeepWhatIsAtHand() {
  // The value of a quick slot counts from the first slot of the bag, while the marks count from
  // the first worn one. The bound is checked because set throws past the end of the bitset.
  for (const net::QuickSlotRecord& record : owner_.Own.QuickSlots)
    if (record.Kind == static_cast<std::uint8_t>(net::QuickSlotKind::BagItem) &&
        record.Value + net::FirstBagSlot < atHand_.size())
      atHand_.set(record.Value + net::FirstBagSlot);
  // Sets name a kind of thing, not a slot, so every piece of that kind in the bag is kept, spares
  // included.
  const auto isInSet = [this](std::uint32_t item) {
    for (int set = 0; set < hud::WeaponSetStore::Count; ++set) {
      const hud::WeaponSet hands = owner_.Sets.At(set);
      if (hands.Weapon == item || hands.Shield == item) return true;
    }
    return false;
  };
  const gamedata::ReferenceData& data = owner_.Tables.Data();
  const auto* shot = rules::BasicAttack(data, rules::WornWeaponKind(owner_.Own, data));
  // Found by the weapon he wears now; the loop below then keeps all stacks of the same kind, not
  // just the one found here.
  const InventoryItem* arrows = shot ? rules::ArrowsFor(*shot, owner_.Own, data) : nullptr;
  for (const InventoryItem& item : owner_.Own.Inventory)
    if (item.Slot < net::FirstBagSlot || isInSet(item.RefId) ||
        (arrows && item.RefId == arrows->RefId) || rules::IsLaidOut(owner_.Own, item.Slot) ||
        rules::IsOut(item))
      atHand_.set(item.Slot);
}

// Gathers the gear in the bag whose degree is above what is worn in its place, sorts it by place
// and kind of weapon, and marks the best of each group. Level and other needs aren't asked.
void Belongings::KeepBetterGear() {
  const gamedata::ReferenceData& data = owner_.Tables.Data();
  const auto degreeWorn = [&](int slot) {
    const InventoryItem* worn = net::ItemIn(owner_.Own.Inventory, slot);
    return DegreeOf(worn ? data.ObjectById(worn->RefId) : nullptr);
  };
  struct Find {
    std::pair<int, int> For;  // where it is worn, and which kind of weapon it is
    int Degree, Plus, Slot;
  };
  std::vector<Find> finds;
  for (const InventoryItem& item : owner_.Own.Inventory) {
    const ObjectRow* row = data.ObjectById(item.RefId);
    const int place = row && row->AsItem() ? row->AsItem()->Slot : -1;
    // A null row has given place -1, so it is dropped before IsCostume is called on it.
    if (item.Slot < net::FirstBagSlot || place < 0 || row->IsCostume()) continue;
    int worn = degreeWorn(place);
    // A ring competes with the weaker of the two worn: with degrees 5 and 7 on his fingers, one of
    // degree 6 is still better.
    if (place == net::FirstRingSlot) worn = std::min(worn, degreeWorn(net::SecondRingSlot));
    if (DegreeOf(row) > worn)
      finds.push_back(
          {{place, row->AsItem()->WeaponKind}, DegreeOf(row), item.PlusLevel, item.Slot});
  }
  // The swapped a and b put higher degree and plus first, while place and slot rise. Equal groups
  // end up side by side, which the count below relies on, and the slot settles ties.
  std::ranges::sort(finds, [](const Find& a, const Find& b) {
    return std::tuple(a.For, b.Degree, b.Plus, a.Slot) <
           std::tuple(b.For, a.Degree, a.Plus, b.Slot);
  });
  int kept = 0;
  for (std::size_t i = 0; i < finds.size(); ++i) {
    // Kept is the rank within the group, starting again at 1 where place or weapon kind changes.
    // Ranks 1 and 2 are marked for rings, as two can be worn, and rank 1 alone for the rest.
    kept = i > 0 && finds[i].For == finds[i - 1].For ? kept + 1 : 1;
    if (kept <= (finds[i].For.first == net::FirstRingSlot ? 2 : 1))
      better_.set(static_cast<std::size_t>(finds[i].Slot));
  }
}

// Needed is what the shopping list has a use for, the scrolls of the macro and its potions, so
// that the trip doesn't sell what it would buy again.
bool Belongings::IsNeeded(const ObjectRow& row) const {
  const MacroSettings& macro = owner_.Macro;
  const auto& scrolls = macro.Scrolls;
  return std::ranges::any_of(owner_.Town.Buys,
                             [&](const TownLoopSettings::Purchase& wish) {
                               return HasUseFor(owner_.Own, owner_.Tables.Data(), wish, row);
                             }) ||
         std::ranges::find(scrolls, row.Id) != scrolls.end() || row.Id == macro.Potion.HpItem ||
         row.Id == macro.Potion.MpItem || row.Id == macro.Potion.PetHpItem;
}

bool Belongings::IsForSale(const InventoryItem& item) const {
  const ObjectRow* row = owner_.Tables.Data().ObjectById(item.RefId);
  // Any plus, rent, magic option, socket or blue makes a thing more than plain and keeps it from
  // sale, even if its kind is marked.
  const bool plain = item.PlusLevel == 0 && item.RentKind == 0 &&
                     item.Class != net::ItemClass::Pet && item.MagicOptions.empty() &&
                     item.Sockets.empty() && item.Blues.empty();
  return row && plain && IsMarked(owner_.Town.Sells, *row) && !IsOfQuest(*row) && !IsTool(*row) &&
         !IsNeeded(*row) && row->Bound == 0 && !row->MallItem && rules::RefusalOfSale(*row) == 0 &&
         row->CodeName.find("_RARE") == std::string_view::npos;
}

// Laxer than a sale, for what is stored can be fetched again: a thing with a plus or magic options
// may go, if the rules of the storage take it.
bool Belongings::IsForStorage(const InventoryItem& item) const {
  const ObjectRow* row = owner_.Tables.Data().ObjectById(item.RefId);
  return row && IsMarked(owner_.Town.Stores, *row) && !IsOfQuest(*row) && !IsTool(*row) &&
         !IsNeeded(*row) && rules::MayBeStored(*row, net::BagKind::Storage);
}

// The slot is looked up in marks of his own bag, so a thing in a pet's bag must not be asked about
// here. Better gear is barred from sale only; MayBeStored lets it go into storage.
bool Belongings::MayBeSold(const InventoryItem& item) const {
  return !atHand_[item.Slot] && !better_[item.Slot] && IsForSale(item);
}

bool Belongings::MayBeStored(const InventoryItem& item) const {
  return !atHand_[item.Slot] && IsForStorage(item);
}

}  // namespace automation
