/*
 * Builds teleport rows from the line that a reader stands at. Texts of a place are copied into the
 * arena, and fields that are missing or unreadable become 0, false or empty.
 */
#include "gamedata/tables/teleport_rows.h"

#include <algorithm>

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
          .Heading = table.MeasureField(11),
          .Aside = {table.MeasureField(12), table.MeasureField(13)}};
}

TeleportLinkRow TeleportLinkRow::Read(const TextTableReader& table, TextArena&) {
  constexpr int ByLevel = 1, FirstOdd = 8;
  // A negative fee becomes 0.
  TeleportLinkRow row{.Place = table.UintField(1),
                      .Destination = table.UintField(2),
                      .Fee = std::max(0, table.IntField(3))};
  // Each entry is a kind and its numbers. "1:20:40;8:3" gives levels 20 to 40 and, since 8 reaches
  // FirstOdd, sets Odd. Kinds 2 to 7 change nothing, and a later level entry replaces an earlier
  // one.
  for (const std::string_view text : SplitList(table.TextField(7))) {
    const auto parts = SplitList(text, ':');
    // A missing part counts as 0, so "1:20" leaves LevelTo at 0.
    const auto number = [&parts](std::size_t part) {
      return part < parts.size() ? engine::ParseInteger<int>(parts[part]).value_or(0) : 0;
    };
    if (number(0) == ByLevel) {
      row.LevelFrom = number(1);
      row.LevelTo = number(2);
    }
    if (number(0) >= FirstOdd) row.Odd = true;
  }
  return row;
}

}  // namespace gamedata
