#pragma once

#include <cstdint>
#include <vector>

namespace gamedata {
struct ObjectRow;
struct ReferenceData;
struct SkillRow;
}  // namespace gamedata
namespace net {
struct InventoryItem;
struct OwnCharacterState;
}  // namespace net

// What a character can do with what he holds.
namespace rules {

int WornWeaponKind(const net::OwnCharacterState& own,
                   const gamedata::ReferenceData& data);  // 0: none
// His weapon is of a kind that the skill is for, and he wears whatever else it asks for.
bool SkillUsableWithEquipment(const gamedata::SkillRow& skill, const net::OwnCharacterState& own,
                              const gamedata::ReferenceData& data);

// The weapon itself refuses, as the game messages of skills know it. 0: it doesn't.
inline constexpr std::uint16_t WeaponBroken = 0x30F2, NoArrows = 0x30F3;
std::uint16_t RefusalOfWeapon(const gamedata::SkillRow& skill, const net::OwnCharacterState& own,
                              const gamedata::ReferenceData& data);
bool Shoots(int weaponKind);  // something that it uses up
// Arrows for a bow, bolts for a crossbow.
bool IsShotFrom(int weaponKind, const gamedata::ObjectRow& item);
// From which the next shot takes one; null: it shoots nothing, or there are none.
const net::InventoryItem* ArrowsFor(const gamedata::SkillRow& skill,
                                    const net::OwnCharacterState& own,
                                    const gamedata::ReferenceData& data);

// A dash: it leads whoever casts it to the place that it is cast on.
bool LeadsThere(const gamedata::SkillRow& skill);
bool IsCastOnPlace(const gamedata::SkillRow& skill);  // and at nobody
// It does harm there, as a trap does.
bool IsLaidForEnemies(const gamedata::SkillRow& skill);
bool IsAttack(const gamedata::SkillRow& skill);  // that one casts at enemies
// Those in his quick slots, in their order, each once.
std::vector<std::uint32_t> AttacksInSlots(const net::OwnCharacterState& own,
                                          const gamedata::ReferenceData& data);

}  // namespace rules
