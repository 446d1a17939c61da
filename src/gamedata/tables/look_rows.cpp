/*
 * Turns lines of the small look tables into rows, one Read for each kind. Texts are kept in the
 * arena and the rows hold views of them, so the arena must outlive the rows. Rows made only of
 * numbers leave it unused.
 */
#include "gamedata/tables/look_rows.h"

#include "gamedata/tables/text_table_reader.h"
#include "gamedata/text_arena.h"

namespace gamedata {

ItemEffectRow ItemEffectRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Item = texts.Keep(table.TextField(1)),
          .PlusFrom = table.IntField(2),
          .Bone = texts.Keep(table.TextField(3)),
          .Effect = texts.Keep(table.TextField(4))};
}

VisualChangeRow VisualChangeRow::Read(const TextTableReader& table, TextArena& texts) {
  // The fields are set in the order of the struct, not of the columns; column 3 is a list and is
  // taken apart below.
  VisualChangeRow row{.Code = texts.Keep(table.TextField(1)),
                      .Priority = table.IntField(2),
                      .Model = texts.Keep(table.TextField(4)),
                      .FullSet = texts.Keep(table.TextField(5))};
  // HiddenSlots has 16 bits, so only slots 0 to 15 fit and others are dropped. A list of 0 and 3
  // gives 1 | 8 = 9; a slot named twice changes nothing.
  for (std::string_view slot : SplitList(table.TextField(3)))
    if (const auto number = engine::ParseInteger<int>(slot); number && *number >= 0 && *number < 16)
      row.HiddenSlots |= 1 << *number;
  return row;
}

ForcedObjectRow ForcedObjectRow::Read(const TextTableReader& table, TextArena&) {
  return {.Object = table.UintField(1), .Added = table.UintField(2)};
}

UsableStructureRow UsableStructureRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Item = table.UintField(1), .Kind = texts.Keep(table.TextField(2))};
}

// Column 3 is passed over; the key of the text stands in column 4.
MagicOptionRow MagicOptionRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Id = table.UintField(1),
          .Code = texts.Keep(table.TextField(2)),
          .TextKey = texts.Keep(table.TextField(4))};
}

HwanLevelRow HwanLevelRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Level = table.IntField(1),
          .TitleKey = texts.Keep(table.TextField(2)),
          .Country = table.IntField(3)};
}

// Scale hands over 1 as its fallback, the same as the default in the struct, since 0 would leave
// no size.
EventNpcLookRow EventNpcLookRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Npc = texts.Keep(table.TextField(1)),
          .Model = texts.Keep(table.TextField(2)),
          .Yaw = table.MeasureField(3),
          .Scale = table.MeasureField(4, 1)};
}

// Only a 1 means names; every other number puts the word under chat.
AbuseWordRow AbuseWordRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Where = table.IntField(1) == 1 ? AbuseWordRow::Place::Name : AbuseWordRow::Place::Chat,
          .Word = texts.Keep(table.TextField(2))};
}

}  // namespace gamedata
