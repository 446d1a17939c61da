#pragma once

#include <cstdint>
#include <string_view>

namespace gamedata {

class TextArena;
class TextTableReader;

// What a character does besides fighting: sit, greet, follow; "actionwnddata.txt".
struct ActionRow {
  std::uint32_t Id = 0;
  std::string_view NameKey, IconPath;
  std::int32_t Page = 0;

  std::uint32_t Key() const { return Id; }
  static ActionRow Read(const TextTableReader& table, TextArena& texts);
};

}  // namespace gamedata
