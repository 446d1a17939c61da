#pragma once

#include <vector>

#include "gamedata/tables/coded_rows.h"
#include "gamedata/tables/object_row.h"

namespace gamedata {

// Objects of one file, with the memory of their texts.
struct ObjectPart {
  std::vector<ObjectRow> Rows;
  TextArena Texts;
};
ObjectPart ReadObjectPart(TextTableReader& table);

// All characters, monsters, NPCs, structures, gates and items. Never changes once it's made.
class ObjectTable : public CodedRows<ObjectRow> {
 public:
  ObjectTable() = default;
  explicit ObjectTable(std::vector<ObjectPart> parts);

 private:
  std::vector<TextArena> texts_;
};

}  // namespace gamedata
