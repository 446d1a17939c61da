/*
 * Reads the rows of two small tables; texts go into the arena, as the rows hold only views of
 * them.
 */
#include "gamedata/tables/buff_rows.h"

#include "engine/platform/numbers.h"
#include "gamedata/tables/text_table_reader.h"
#include "gamedata/text_arena.h"

namespace gamedata {

SpiritSkillRow SpiritSkillRow::Read(const TextTableReader& table, TextArena&) {
  SpiritSkillRow row{.Item = table.UintField(1), .PlusFrom = table.IntField(2), .Skills = {}};
  // Entries that aren't numbers are dropped, and so is 0: a list of 5, 0 and 7 gives 5 and 7, in
  // that order.
  for (const std::string_view id : SplitList(table.Field(3)))
    if (const auto skill = engine::ParseInteger<std::uint32_t>(id); skill && *skill != 0)
      row.Skills.push_back(*skill);
  return row;
}

GroupWorldRow GroupWorldRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Id = table.UintField(1),
          .Code = texts.Keep(table.TextField(2)),
          .NameKey = texts.Keep(table.TextField(3))};
}

}  // namespace gamedata
