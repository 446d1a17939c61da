/*
 * Decides whether what a character wears lets a skill be used, where its next arrow comes from,
 * and which skills count as attacks. Things are found by RefId in the reference data, and a
 * missing thing or row ends in 0, null or a refusal. The questions build on each other:
 * RefusalOfWeapon asks ArrowsFor, which first asks whether the skill shoots at all. Nothing here
 * changes the character, so the answers hold just for the state that was passed in.
 */
#include "rules/skill_use.h"

#include <algorithm>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/bag_rules.h"
#include "net/records/quick_slots.h"
#include "rules/laid_out.h"
#include "rules/trade.h"

namespace rules {
namespace {

constexpr int Bow = 6, Crossbow = 12;

// What one can do with anything in his hands asks for no weapon.
bool NeedsWeapon(const gamedata::SkillRow& skill) {
  // 0 can't be the probe, since WornWeaponKind gives it for bare hands; a skill that fits even -1
  // asks for no kind at all.
  constexpr int NoSuchKind = -1;
  return !skill.FitsWeapon(NoSuchKind);
}

bool Shoots(const gamedata::SkillRow& skill, const net::OwnCharacterState& own,
            const gamedata::ReferenceData& data) {
  // A skill that fits any weapon spends no arrows, even with a bow in hand.
  return skill.Strikes() && NeedsWeapon(skill) && WornWeaponKind(own, data) == Bow;
}

}  // namespace

int WornWeaponKind(const net::OwnCharacterState& own, const gamedata::ReferenceData& data) {
  const net::InventoryItem* weapon = net::ItemIn(own.Inventory, net::WeaponSlot);
  const gamedata::ObjectRow* row = weapon ? data.ObjectById(weapon->RefId) : nullptr;
  return row && row->AsItem() ? row->AsItem()->WeaponKind : 0;
}

bool SkillUsableWithEquipment(const gamedata::SkillRow& skill, const net::OwnCharacterState& own,
                              const gamedata::ReferenceData& data) {
  if (!skill.FitsWeapon(WornWeaponKind(own, data))) return false;
  // Pairs: a kind of equipment, and which of it; 0: any.
  const auto needs = skill.Parameters.Values(gamedata::SkillTag("reqn"));
  // Every pair must be met, though one worn thing may meet several. Without the tag the loop never
  // runs and the skill is usable; a last value without a partner is ignored.
  for (std::size_t i = 0; i + 1 < needs.size(); i += 2) {
    const bool worn = std::ranges::any_of(own.Inventory, [&](const net::InventoryItem& item) {
      // Slots below FirstBagSlot are the worn ones, so a shield that lies in the bag doesn't
      // count.
      const gamedata::ObjectRow* row =
          item.Slot < net::FirstBagSlot ? data.ObjectById(item.RefId) : nullptr;
      return row && row->TypeId3 == needs[i] && (needs[i + 1] == 0 || row->TypeId4 == needs[i + 1]);
    });
    if (!worn) return false;
  }
  return true;
}

std::uint16_t RefusalOfWeapon(const gamedata::SkillRow& skill, const net::OwnCharacterState& own,
                              const gamedata::ReferenceData& data) {
  // Comes first, so that a broken weapon doesn't hinder skills that need none.
  if (!NeedsWeapon(skill)) return 0;
  const net::InventoryItem* weapon = net::ItemIn(own.Inventory, net::WeaponSlot);
  const gamedata::ObjectRow* row = weapon ? data.ObjectById(weapon->RefId) : nullptr;
  // Durability 0 means broken only for things that wear out. A broken bow without arrows is
  // reported as broken, because this is asked before the arrows.
  if (row && WearsOut(*row) && weapon->Durability == 0) return WeaponBroken;
  return Shoots(skill, own, data) && !ArrowsFor(skill, own, data) ? NoArrows : std::uint16_t{0};
}

bool Shoots(int weaponKind) {
  return weaponKind == Bow || weaponKind == Crossbow;
}

bool IsShotFrom(int weaponKind, const gamedata::ObjectRow& item) {
  constexpr int Consumable = 3, Ammunition = 4, Arrows = 1, Bolts = 2;
  return item.TypeId1 == 3 && item.TypeId2 == Consumable && item.TypeId3 == Ammunition &&
         ((weaponKind == Bow && item.TypeId4 == Arrows) ||
          (weaponKind == Crossbow && item.TypeId4 == Bolts));
}

const net::InventoryItem* ArrowsFor(const gamedata::SkillRow& skill,
                                    const net::OwnCharacterState& own,
                                    const gamedata::ReferenceData& data) {
  if (!Shoots(skill, own, data)) return nullptr;
  // Takes the first match in the order of the inventory, worn or in the bag, and passes over
  // stacks that are laid out. The result points into own.Inventory and is good only until that
  // changes.
  const auto arrows = std::ranges::find_if(own.Inventory, [&](const net::InventoryItem& item) {
    const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
    return row && !IsLaidOut(own, item.Slot) && IsShotFrom(Bow, *row);
  });
  return arrows == own.Inventory.end() ? nullptr : &*arrows;
}

bool LeadsThere(const gamedata::SkillRow& skill) {
  constexpr std::uint32_t Leads = gamedata::SkillTag("tele");
  return skill.Parameters.Has(Leads);
}

bool IsCastOnPlace(const gamedata::SkillRow& skill) {
  return skill.GroundTarget && !skill.NeedsTarget;
}

bool IsLaidForEnemies(const gamedata::SkillRow& skill) {
  // Placed skills that serve oneself or allies, and dashes, are cast on the ground too but harm
  // nobody there.
  return IsCastOnPlace(skill) && !skill.OnSelf && !skill.OnAlly && !LeadsThere(skill);
}

bool IsAttack(const gamedata::SkillRow& skill) {
  return !skill.Passive && (skill.Strikes() || IsLaidForEnemies(skill));
}

std::vector<std::uint32_t> AttacksInSlots(const net::OwnCharacterState& own,
                                          const gamedata::ReferenceData& data) {
  // A copy, because the character is const and his slots need not come sorted.
  std::vector<net::QuickSlotRecord> slots = own.QuickSlots;
  std::ranges::sort(slots, {}, &net::QuickSlotRecord::Slot);
  std::vector<std::uint32_t> attacks;
  for (const net::QuickSlotRecord& slot : slots) {
    const bool isSkill = slot.Kind == static_cast<std::uint8_t>(net::QuickSlotKind::Skill);
    const gamedata::SkillRow* row = isSkill ? data.SkillById(slot.Value) : nullptr;
    // The first slot of a skill decides its place: B in slot 2 and A in slots 5 and 7 give B, A.
    if (row && IsAttack(*row) && std::ranges::find(attacks, row->Id) == attacks.end())
      attacks.push_back(row->Id);
  }
  return attacks;
}

}  // namespace rules
