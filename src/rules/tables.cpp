/*
 * Answers the questions of those who read records from the reference data that a derived class
 * supplies through Data().
 */
#include "rules/tables.h"

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"

namespace rules {

std::optional<net::RecordTables::ItemKind> Tables::ItemKindOf(std::uint32_t refId) const {
  const gamedata::ObjectRow* row = Data().ObjectById(refId);
  const gamedata::ItemDetails* item = row ? row->AsItem() : nullptr;
  // Empty both for an unknown id and for an object that is no item, so callers must check before
  // they use the kind.
  if (!item) return {};
  return ItemKind{row->TypeId2,   row->StacksWithOptions(), item->Slot,
                  item->MaxStack, item->WeaponKind,         row->IsCostume()};
}

const gamedata::ObjectTable& Tables::Items() const {
  return *Data().Objects;
}

std::uint64_t Tables::ExperienceOf(int level) const {
  return Data().Levels->Experience(level);
}

std::uint8_t Tables::SkillFlagsOf(std::uint32_t skill) const {
  const gamedata::SkillRow* row = Data().SkillById(skill);
  // An unknown skill looks the same as one whose BuffKind is 0.
  return row ? row->BuffKind : std::uint8_t{0};
}

}  // namespace rules
