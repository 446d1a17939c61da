/*
 * Fills the maps of the level table from two text files, keyed by the level in the first column.
 */
#include "gamedata/tables/level_table.h"

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

// A row too short for the later values still gives the earlier ones.
void LevelTable::ReadLevels(TextTableReader& table) {
  while (table.Next()) {
    const auto level = table.NumberField<std::int32_t>(0);
    // Without a number for its level a row has no key, so it is passed over.
    if (!level) continue;
    if (const auto experience = table.NumberField<std::uint64_t>(1))
      experience_[*level] = *experience;
    // Each count is one more than the last column read: a row of 7 fields gives points and death
    // gold but no job values.
    if (table.Fields() >= 3) points_[*level] = table.IntField(2);
    if (table.Fields() >= 6) deathGold_[*level] = table.IntField(5);
    if (table.Fields() >= 9)
      jobs_[*level] = {table.IntField(6), table.IntField(7), table.IntField(8)};
  }
}

void LevelTable::ReadGold(TextTableReader& table) {
  while (table.Next())
    if (const auto level = table.NumberField<std::int32_t>(0); level && table.Fields() >= 2)
      dropGold_[*level] = table.IntField(1);
}

}  // namespace gamedata
