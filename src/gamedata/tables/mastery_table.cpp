/*
 * Reads masteries and skill groups into one table that owns their texts. Masteries are found by
 * id, groups by a key joined from kind and code. In both, a later row with the same key replaces
 * the earlier one.
 */
#include "gamedata/tables/mastery_table.h"

#include "gamedata/tables/icon_path.h"
#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

void MasteryTable::ReadMasteries(TextTableReader& table) {
  while (table.Next()) {
    const auto id = table.NumberField<std::uint32_t>(0);
    // Column 12 is the last one read, hence 13 fields. A code of "xxx" marks a row that is left
    // out.
    if (!id || table.Fields() < 13 || table.Field(2) == "xxx") continue;
    masteries_.Add({.Id = *id,
                    .CodeName = texts_.Keep(table.Field(2)),
                    .NameKey = texts_.Keep(table.TextField(4)),
                    .ShortKey = texts_.Keep(table.TextField(5)),
                    .Tab = table.IntField(6),
                    .IconPath = KeepIconPath(table.TextField(11), texts_),
                    .DescriptionKey = texts_.Keep(table.TextField(12))});
  }
}

// Columns 5 and 6 hold the description and the name, in that order, so a row needs 7 fields.
void MasteryTable::ReadGroups(TextTableReader& table) {
  while (table.Next())
    if (table.InService() && table.Fields() >= 7)
      groups_[GroupKey(table.Field(2), table.Field(4))] = {
          .NameKey = texts_.Keep(table.Field(6)), .DescriptionKey = texts_.Keep(table.Field(5))};
}

const MasteryTable::Group* MasteryTable::FindGroup(std::string_view kind,
                                                   std::string_view code) const {
  const auto found = groups_.find(GroupKey(kind, code));
  return found == groups_.end() ? nullptr : &found->second;
}

// Storing and finding must both build the key here. The colon keeps "a" with "bc" apart from "ab"
// with "c", which would otherwise both give "abc".
std::string MasteryTable::GroupKey(std::string_view kind, std::string_view code) {
  return std::string(kind) + ":" + std::string(code);
}

}  // namespace gamedata
