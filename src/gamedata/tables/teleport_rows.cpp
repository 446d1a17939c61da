#include "gamedata/tables/teleport_rows.h"

#include "gamedata/tables/text_table_reader.h"
#include "gamedata/text_arena.h"

namespace gamedata {

TeleportPlaceRow TeleportPlaceRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Id = table.UintField(1),
          .Object = table.UintField(2),
          .Name = texts.Keep(table.TextField(3)),
          .ZoneKey = texts.Keep(table.TextField(4)),
          .ExtraOptions = table.FlagField(5),
          .Appointed = table.FlagField(10),
          .Region = table.NumberField<std::uint16_t>(6).value_or(0),
          .Position = {table.MeasureField(7), table.MeasureField(8), table.MeasureField(9)},
          .Heading = table.MeasureField(11)};
}

}  // namespace gamedata
