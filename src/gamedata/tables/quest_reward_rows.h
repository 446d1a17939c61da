#pragma once

#include <cstdint>
#include <string_view>

namespace gamedata {

class TextArena;
class TextTableReader;

// "refqusetreward.txt"
struct QuestRewardRow {
  std::uint32_t Quest = 0;
  std::int64_t Experience = 0, SkillPoints = 0, Gold = 0;
  std::int32_t Choices = 0;  // how many of the optional items the player takes

  std::uint32_t Key() const { return Quest; }
  static QuestRewardRow Read(const TextTableReader& table, TextArena& texts);
};

// "refquestrewarditems.txt"
struct QuestRewardItemRow {
  std::uint32_t Quest = 0;
  std::string_view Item;  // code name
  std::int32_t Count = 0;
  bool Optional = false;
  std::int32_t Country = -1;  // -1: any

  std::uint32_t Key() const { return Quest; }
  static QuestRewardItemRow Read(const TextTableReader& table, TextArena& texts);
};

}  // namespace gamedata
