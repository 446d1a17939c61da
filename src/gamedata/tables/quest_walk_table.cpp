#include "gamedata/tables/quest_walk_table.h"

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

QuestWalkTable::QuestWalkTable(TextTableReader& table) {
  const auto number = [&](int column) {
    return static_cast<float>(engine::ParseNumber(table.Field(column)).value_or(0));
  };
  while (table.Next()) {
    const std::string_view kind = table.Field(0);
    if (kind == "npc")
      npcs_.push_back({.Npc = texts_.Keep(table.TextField(1)),
                       .Region = table.NumberField<std::uint16_t>(2).value_or(0),
                       .X = number(3),
                       .Z = number(4),
                       .Usable = table.FlagField(5),
                       .Heading = number(6)});
    else if (kind == "area")
      areas_.push_back({texts_.Keep(table.TextField(1)), number(2), number(3), number(4)});
  }
}

}  // namespace gamedata
