/*
 * Reads which market group a set of type numbers belongs to, and tests things against it.
 */
#include "gamedata/tables/market_rows.h"

#include "gamedata/tables/object_row.h"
#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

// All four numbers must fit. A row of 3, 1, 0, 0 lists a thing of 3, 1, 6, 2 but not one of 3, 3,
// 1, 1.
bool MarketGroupRow::Lists(const ObjectRow& thing) const {
  // Only a 0 in the row is a wildcard; a 0 in the thing fits just a wanted 0.
  const auto fits = [](std::uint8_t wanted, std::uint8_t is) {
    return wanted == 0 || wanted == is;
  };
  return fits(TypeId1, thing.TypeId1) && fits(TypeId2, thing.TypeId2) &&
         fits(TypeId3, thing.TypeId3) && fits(TypeId4, thing.TypeId4);
}

MarketGroupRow MarketGroupRow::Read(const TextTableReader& table, TextArena&) {
  return {.TypeId1 = table.ByteField(1),
          .TypeId2 = table.ByteField(2),
          .TypeId3 = table.ByteField(3),
          .TypeId4 = table.ByteField(4),
          .Group = table.UintField(5)};
}

}  // namespace gamedata
