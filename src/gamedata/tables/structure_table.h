#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

// A spot where a structure of a fortress stands or may be set up.
struct StructureRow {
  std::uint32_t Id = 0;
  std::string_view Code;        // holds the fortress's: "SPOT_HARROW_GATE_01"
  std::string_view Kind;        // "BARRICADE"
  std::string_view ObjectCode;  // of what stands there, in the object tables
  std::string_view NextCode;    // of what it may become
  bool Flag = false;            // in use
  std::string_view World;       // code
  std::uint32_t Level = 0;

  std::uint16_t Region = 0;
  engine::Vec3 Position{0};  // in the region; in a dungeon, in its world
  float Heading = 0;         // radians, as the map's objects have it
};

// All such spots, from "siegestructupgradedata.txt" and "eventzonedata.txt", which says where they
// are. Never changes.
class StructureTable {
 public:
  StructureTable() = default;
  StructureTable(TextTableReader& spots, TextTableReader& places);

  std::span<const StructureRow> All() const { return rows_; }

 private:
  TextArena texts_;
  std::vector<StructureRow> rows_;
};

}  // namespace gamedata
