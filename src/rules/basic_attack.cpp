/*
 * Turns a weapon kind into the code name of its plain stroke through a fixed list, and that name
 * into a skill row. An unknown kind gives an empty name, which becomes null without a lookup.
 */
#include "rules/basic_attack.h"

#include <array>

#include "gamedata/store/reference_data.h"

namespace rules {

std::string_view BasicAttackSkillCode(int weaponKind) {
  // From kind 2 on: sword, blade, spear, glaive, bow, and the western ones.
  constexpr std::array<std::string_view, 14> Codes{
      "SKILL_CH_SWORD_BASE_01",  "SKILL_CH_SWORD_BASE_01",      "SKILL_CH_SPEAR_BASE_01",
      "SKILL_CH_SPEAR_BASE_01",  "SKILL_CH_BOW_BASE_01",        "SKILL_EU_SWORD_BASE_01",
      "SKILL_EU_TSWORD_BASE_01", "SKILL_EU_AXE_BASE_01",        "SKILL_EU_WAND_WARLOCK_BASE_01",
      "SKILL_EU_STAFF_BASE_01",  "SKILL_EU_CROSSBOW_BASE_01",   "SKILL_EU_DAGGER_BASE_01",
      "SKILL_EU_HARP_BASE_01",   "SKILL_EU_WAND_CLERIC_BASE_01"};
  // The list starts at kind 2, so kind 2 reads entry 0 and kind 15 the last, 13; 1 and 16 fall
  // outside.
  constexpr int First = 2;
  const int index = weaponKind - First;
  return index >= 0 && index < static_cast<int>(Codes.size())
             ? Codes[static_cast<std::size_t>(index)]
             : std::string_view();
}

const gamedata::SkillRow* BasicAttack(const gamedata::ReferenceData& data, int weaponKind) {
  const std::string_view code = BasicAttackSkillCode(weaponKind);
  return code.empty() ? nullptr : data.SkillByCodeName(code);
}

}  // namespace rules
