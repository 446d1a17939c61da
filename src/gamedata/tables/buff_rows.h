#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

// Where some lasting skills come from.
namespace gamedata {

class TextArena;
class TextTableReader;

// What a spirit grants to its wearer from some plus on; "spiritskill.txt".
struct SpiritSkillRow {
  std::uint32_t Item = 0;
  std::int32_t PlusFrom = 0;
  std::vector<std::uint32_t> Skills;

  std::uint32_t Key() const { return Item; }
  static SpiritSkillRow Read(const TextTableReader& table, TextArena& texts);
};

// A world whose blessings reach its players everywhere; "groupworld_config_forclient.txt".
struct GroupWorldRow {
  std::uint32_t Id = 0;
  std::string_view Code, NameKey;

  std::uint32_t Key() const { return Id; }
  static GroupWorldRow Read(const TextTableReader& table, TextArena& texts);
};

}  // namespace gamedata
