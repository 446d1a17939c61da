/*
 * Reads regions, fortresses and what fortresses offer or award, one row per call, from numbered
 * columns. Texts go into the caller's arena because the rows hold only views, so the arena must
 * live as long as the rows.
 */
#include "gamedata/tables/region_rows.h"

#include "gamedata/tables/text_table_reader.h"
#include "gamedata/text_arena.h"

namespace gamedata {

RegionRow RegionRow::Read(const TextTableReader& table, TextArena& texts) {
  RegionRow row;
  row.Region = table.NumberField<std::uint16_t>(1).value_or(0);
  row.ZoneCode = texts.Keep(table.TextField(2));
  // An empty column must not overwrite the default key that `ZoneKey` starts with.
  if (const auto key = table.TextField(3); !key.empty()) row.ZoneKey = texts.Keep(key);
  row.BannerKeys[0] = texts.Keep(table.TextField(4));
  row.BannerKeys[1] = texts.Keep(table.TextField(5));
  row.LoadingPicture = texts.Keep(table.TextField(6));
  row.WorldCode = texts.Keep(table.TextField(7));
  return row;
}

FortressRow FortressRow::Read(const TextTableReader& table, TextArena& texts) {
  FortressRow row;
  row.Id = table.UintField(1);
  row.Code = texts.Keep(table.TextField(2));
  row.NameKey = texts.Keep(table.TextField(3));
  // Entries that don't parse as a 16-bit number are left out, so `Regions` can be shorter than the
  // list in the file.
  for (std::string_view region : SplitList(table.TextField(4)))
    if (const auto id = engine::ParseInteger<std::uint16_t>(region)) row.Regions.push_back(*id);
  for (std::string_view npc : SplitList(table.TextField(5))) row.Npcs.push_back(texts.Keep(npc));
  row.Tax = table.IntField(6);
  return row;
}

FortressServiceRow FortressServiceRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Fortress = table.UintField(1),
          .In = static_cast<List>(table.ByteField(2)),
          .Value = table.UintField(3),
          .NameKey = texts.Keep(table.TextField(4)),
          .Gold = table.NumberField<std::int64_t>(5).value_or(0),
          .Code = texts.Keep(table.TextField(6))};
}

// Keyed by the fortress alone, so the rows of all its ranks are found together.
FortressRewardRow FortressRewardRow::Read(const TextTableReader& table, TextArena& texts) {
  return {.Fortress = table.UintField(1),
          .Rank = table.IntField(2),
          .Item = texts.Keep(table.TextField(3)),
          .Count = table.IntField(4)};
}

}  // namespace gamedata
