#pragma once

#include <cstdint>

namespace gamedata {

struct ObjectRow;
class TextArena;
class TextTableReader;

// Where stalls and markets list things of these types; "fmntidgroupmapdata.txt".
struct MarketGroupRow {
  std::uint8_t TypeId1 = 0, TypeId2 = 0, TypeId3 = 0, TypeId4 = 0;  // 0: any
  std::uint32_t Group = 0;

  std::uint8_t Key() const { return TypeId1; }
  bool Lists(const ObjectRow& thing) const;
  static MarketGroupRow Read(const TextTableReader& table, TextArena& texts);
};

}  // namespace gamedata
