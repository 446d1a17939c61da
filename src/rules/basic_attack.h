#pragma once

#include <string_view>

namespace gamedata {
struct ReferenceData;
struct SkillRow;
}  // namespace gamedata

// The plain stroke of each kind of weapon, which costs nothing.
namespace rules {

std::string_view BasicAttackSkillCode(int weaponKind);  // empty: no such weapon
const gamedata::SkillRow* BasicAttack(const gamedata::ReferenceData& data,
                                      int weaponKind);  // null: it has none

}  // namespace rules
