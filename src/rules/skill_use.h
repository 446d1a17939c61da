#pragma once

namespace gamedata {
struct ReferenceData;
struct SkillRow;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
}

// What a character can do with what he holds.
namespace rules {

int WornWeaponKind(const net::OwnCharacterState& own,
                   const gamedata::ReferenceData& data);  // 0: none
// His weapon is of a kind that the skill is for, and he wears whatever else it asks for.
bool SkillUsableWithEquipment(const gamedata::SkillRow& skill, const net::OwnCharacterState& own,
                              const gamedata::ReferenceData& data);

// A dash: it leads whoever casts it to the place that it is cast on.
bool LeadsThere(const gamedata::SkillRow& skill);

}  // namespace rules
