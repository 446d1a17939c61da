#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

#include "gamedata/tables/keyed_rows.h"
#include "gamedata/text_arena.h"

namespace gamedata {

class TextTableReader;

struct MasteryRow {
  std::uint32_t Id = 0;
  std::string_view CodeName;
  std::string_view NameKey, ShortKey;
  std::int32_t Tab = 0;  // 0 weapon, 1 force
  std::string_view IconPath, DescriptionKey;  // the icon in Media, with its "icon/"
};

// Skill masteries, and the groups that skills are described in.
class MasteryTable {
 public:
  struct Group {
    std::string_view NameKey, DescriptionKey;
  };

  void ReadMasteries(TextTableReader& table);
  void ReadGroups(TextTableReader& table);

  const MasteryRow* Find(std::uint32_t id) const { return masteries_.Find(id); }
  std::span<const MasteryRow> All() const { return masteries_.All(); }
  // Null when there's none.
  const Group* FindGroup(std::string_view kind, std::string_view code) const;

 private:
  static std::string GroupKey(std::string_view kind, std::string_view code);

  TextArena texts_;
  KeyedRows<MasteryRow, &MasteryRow::Id> masteries_;
  std::unordered_map<std::string, Group> groups_;
};

}  // namespace gamedata
