/*
 * Reads the rows of two quest tables from numbered columns; both are keyed by the quest's id, so
 * several items can belong to one quest.
 */
#include "gamedata/tables/quest_reward_rows.h"

#include "gamedata/tables/text_table_reader.h"
#include "gamedata/text_arena.h"

namespace gamedata {

// The arena goes unnamed because this row holds numbers only; `RowTable` passes one to every
// `Read`.
QuestRewardRow QuestRewardRow::Read(const TextTableReader& table, TextArena&) {
  return {.Quest = table.UintField(1),
          .Experience = table.NumberField<std::int64_t>(2).value_or(0),
          .SkillPoints = table.NumberField<std::int64_t>(3).value_or(0),
          .Gold = table.NumberField<std::int64_t>(4).value_or(0),
          .Choices = table.IntField(5)};
}

QuestRewardItemRow QuestRewardItemRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Quest = table.UintField(1),
          .Item = texts.Keep(table.TextField(2)),
          .Count = table.IntField(3),
          .Optional = table.FlagField(4),
          .Country = table.IntField(5, -1)};
}

}  // namespace gamedata
