/*
 * Reads from an item's type numbers and data what it does to its user: which states it cures,
 * which ticket it is, which skill it grants, and how spirits are renewed. IsOfMall is the common
 * test for tickets, blessings and threads. For spirits, SpiritToRenew finds the one to renew,
 * SpiritSeconds gives its time and SkillsOfSpirit its skills.
 */
#include "rules/influences.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/buff_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "rules/tables.h"

namespace rules {

namespace {

constexpr int Consumable = 3, Mall = 13;

bool IsOfMall(const gamedata::ObjectRow& item, int kind) {
  // AsItem is part of the test, so whoever gets true may read the item data without asking again.
  return item.TypeId1 == 3 && item.TypeId2 == Consumable && item.TypeId3 == Mall &&
         item.TypeId4 == kind && item.AsItem();
}

}  // namespace

std::uint32_t CuredBy(const gamedata::ObjectRow& item) {
  // Frost, shock, fire, poison, and what makes one a walking corpse; the second kind lifts the
  // rest.
  constexpr std::uint32_t OfTheBody = 0x3F, Others = ~OfTheBody;
  if (item.TypeId1 != 3 || item.TypeId2 != Consumable || item.TypeId3 != Remedy || !item.AsItem())
    return 0;
  // The first kind covers the six lowest bits, the second the other 26; together they leave none
  // out and share none.
  return item.TypeId4 == RemedyKinds[0] ? OfTheBody : item.TypeId4 == RemedyKinds[1] ? Others : 0;
}

std::uint8_t TicketCategoryOf(const gamedata::ObjectRow& item) {
  constexpr int Ticket = 7;
  return IsOfMall(item, Ticket) ? static_cast<std::uint8_t>(item.AsItem()->ScrollValue)
                                : std::uint8_t{0};
}

bool GrantsSkill(const gamedata::ObjectRow& item) {
  constexpr int Blessing = 3;
  return IsOfMall(item, Blessing) && !item.AsItem()->SkillCode.empty();
}

const gamedata::SkillRow* SkillOfItem(const gamedata::ReferenceData& data,
                                      const gamedata::ObjectRow& item) {
  // GrantsSkill must come first: it makes sure that there is item data and a code to look up.
  return GrantsSkill(item) ? data.SkillByCodeName(item.AsItem()->SkillCode) : nullptr;
}

bool IsSpirit(const gamedata::ObjectRow& item) {
  constexpr int Equipment = 1, Spirit = 14;
  return item.TypeId1 == 3 && item.TypeId2 == Equipment && item.TypeId3 == Spirit;
}

bool RenewsSpirit(const gamedata::ObjectRow& item) {
  constexpr int Thread = 5;
  return IsOfMall(item, Thread);
}

const net::InventoryItem* SpiritToRenew(const net::OwnCharacterState& own, const Tables& tables,
                                        std::uint8_t slot) {
  // The order is the preference: the slot of the bag, then the worn one. If something else than a
  // spirit lies in the slot, the worn one is still found.
  for (const net::InventoryItem* item :
       {net::ItemIn(own.Inventory, slot), net::ItemIn(own.AvatarItems, SpiritSlot)}) {
    const gamedata::ObjectRow* row = item ? tables.Data().ObjectById(item->RefId) : nullptr;
    if (row && IsSpirit(*row)) return item;
  }
  return nullptr;
}
net::InventoryItem* SpiritToRenew(net::OwnCharacterState& own, const Tables& tables,
                                  std::uint8_t slot) {
  // as_const picks the overload above; without it this one would call itself forever. Casting
  // const away is allowed because `own` came in as changeable.
  return const_cast<net::InventoryItem*>(SpiritToRenew(std::as_const(own), tables, slot));
}

std::uint32_t SpiritSeconds(const gamedata::ObjectRow& spirit) {
  constexpr std::uint32_t Week = 7 * 24 * 3600;
  // IsSpirit doesn't ask for item data, so it is tested here. Without it, or with a duration of 0
  // or less, a spirit gets a week, 604800 s.
  const int given = spirit.AsItem() ? spirit.AsItem()->Duration : 0;
  return given > 0 ? static_cast<std::uint32_t>(given) : Week;
}

std::vector<std::uint32_t> SkillsOfSpirit(const gamedata::ReferenceData& data,
                                          const net::InventoryItem& spirit) {
  const gamedata::SpiritSkillRow* best = nullptr;
  // The row with the highest PlusFrom that the spirit reaches wins, in whatever order they come:
  // of 0, 3 and 5, a plus of 4 takes 3. If none is reached, the list stays empty.
  for (const gamedata::SpiritSkillRow& row : data.SpiritSkills->Of(spirit.RefId))
    if (row.PlusFrom <= spirit.PlusLevel && (!best || row.PlusFrom > best->PlusFrom)) best = &row;
  std::vector<std::uint32_t> skills;
  // A skill named twice in the row is given once, and the order of the row is kept.
  if (best)
    for (const std::uint32_t id : best->Skills)
      if (std::ranges::find(skills, id) == skills.end()) skills.push_back(id);
  return skills;
}

}  // namespace rules
