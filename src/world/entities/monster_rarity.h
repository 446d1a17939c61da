#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace world {

// What sort it is among its kind, as the rarity byte of a monster says.
struct MonsterRarity {
  std::uint8_t Code;
  std::string_view Kind;  // also names its picture
  std::string_view TextKey, Otherwise;
};

inline constexpr std::array<MonsterRarity, 7> MonsterRarities{{
    {0, "normal", "UIIT_STT_MOB_GENERAL", "General"},
    {1, "champion", "UIIT_STT_MOB_CHAMPION", "Champion"},
    {3, "unique", "UIIT_STT_MOB_UNIQUE", "Unique"},
    {4, "giant", "UIIT_STT_MOB_GIANT", "Giant"},
    {5, "elite", "UIIT_STT_MOB_ELITE", "Elite"},
    {6, "elite", "UIIT_STT_MOB_ELITE", "Elite"},
    {7, "strong", "UIIT_STT_MOB_STRONG", "Strong"},
}};

// Null for a number that stands for none.
constexpr const MonsterRarity* RarityOf(std::uint8_t rarity) {
  for (const MonsterRarity& row : MonsterRarities)
    if (row.Code == (rarity & 0xF)) return &row;
  return nullptr;
}
constexpr bool IsPartyMonster(std::uint8_t rarity) {
  return (rarity & 0x10) != 0;
}
constexpr bool IsUniqueRarity(std::uint8_t rarity) {
  return (rarity & 0xF) == 3;
}
// The grade is a byte of its own.
constexpr bool GradeIsStrong(std::uint8_t grade) {
  return grade > 0 && grade != 3;
}

}  // namespace world
