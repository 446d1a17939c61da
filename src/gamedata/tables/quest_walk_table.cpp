#include "gamedata/tables/quest_walk_table.h"

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

QuestWalkTable::QuestWalkTable(TextTableReader& table) {
  while (table.Next()) {
    const std::string_view kind = table.Field(0);
    if (kind == "npc")
      npcs_.push_back({.Npc = texts_.Keep(table.TextField(1)),
                       .Region = table.NumberField<std::uint16_t>(2).value_or(0),
                       .X = table.MeasureField(3),
                       .Z = table.MeasureField(4),
                       .Usable = table.FlagField(5),
                       .Heading = table.MeasureField(6)});
    else if (kind == "area")
      areas_.push_back({texts_.Keep(table.TextField(1)), table.MeasureField(2),
                        table.MeasureField(3), table.MeasureField(4)});
  }
}

}  // namespace gamedata
