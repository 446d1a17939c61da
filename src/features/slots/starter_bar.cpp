/*
 * Builds the first bar of a character from what he carries and knows, without changing him.
 * Draughts for health and mana go to slots 1 and 2 if he has them, the stroke of his weapon and
 * his active skills follow from slot 5, and picking up comes right after them.
 */
#include "features/slots/starter_bar.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/bag_rules.h"
#include "net/records/quick_slots.h"
#include "rules/basic_attack.h"
#include "rules/skill_use.h"
#include "rules/things.h"

namespace features {

using enum net::QuickSlotKind;

std::vector<net::QuickSlotRecord> StarterBar(const net::OwnCharacterState& own,
                                             const gamedata::ReferenceData& data) {
  constexpr std::uint32_t PickUp = 1004;  // by the game's table of actions
  constexpr int HealthSlot = 1, ManaSlot = 2, FirstDeed = 5, LastDeed = 12;
  std::vector<net::QuickSlotRecord> bar;
  const auto put = [&bar](int slot, net::QuickSlotKind kind, std::uint32_t what) {
    bar.push_back({static_cast<std::uint8_t>(slot), static_cast<std::uint8_t>(kind), what});
  };
  const auto putFirst = [&](int slot, std::uint32_t rules::Draught::*gives) {
    const net::InventoryItem* first = nullptr;
    // The inventory needn't be sorted, as the lowest bag slot wins: of two fitting draughts in
    // places 6 and 2 of the bag, the one in 2 is taken. Worn things are passed over.
    for (const net::InventoryItem& item : own.Inventory) {
      const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
      if (item.Slot >= net::FirstBagSlot && row && rules::DraughtOf(*row).*gives > 0 &&
          (!first || item.Slot < first->Slot))
        first = &item;
    }
    if (first) put(slot, BagItem, static_cast<std::uint32_t>(first->Slot - net::FirstBagSlot));
  };
  putFirst(HealthSlot, &rules::Draught::Health);
  putFirst(ManaSlot, &rules::Draught::Mana);

  std::vector<std::uint32_t> deeds;
  if (const auto* stroke = rules::BasicAttack(data, rules::WornWeaponKind(own, data)))
    deeds.push_back(stroke->Id);
  for (const std::uint32_t id : own.Skills) {
    const gamedata::SkillRow* skill = data.SkillById(id);
    // The stroke may be among the learned skills as well and would then lie in two slots.
    if (skill && !skill->Passive && std::ranges::find(deeds, id) == deeds.end())
      deeds.push_back(id);
  }
  int slot = FirstDeed;
  // Slots 5 to 11 take up to seven deeds, which leaves a place for PickUp. After three deeds it
  // lies in 8; of nine deeds the last two are left out and it lies in 12.
  for (const std::uint32_t deed : deeds)
    if (slot < LastDeed) put(slot++, Skill, deed);
  put(slot, Action, PickUp);
  return bar;
}

}  // namespace features
