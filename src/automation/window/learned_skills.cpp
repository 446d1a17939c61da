/*
 * Answers what the own character can do, from his learned skills, his bag and the reference data.
 * List gathers the ids, keeps those that Fits accepts, reduces each group to its highest level and
 * puts the usable ones first. Nothing is cached, so an answer holds only until the character or
 * his equipment changes.
 */
#include "automation/window/learned_skills.h"

#include <algorithm>
#include <tuple>

#include "automation/hunt/hunt_world.h"
#include "features/items/bag.h"
#include "features/own/own_character.h"
#include "features/skills/skill_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/own_character.h"
#include "net/records/quick_slots.h"
#include "rules/skill_use.h"

namespace automation {

using gamedata::SkillRow;

// The learned row is looked up only while there is an own character; without one the reference row
// of the id itself has to do.
const SkillRow* LearnedSkills::Find(std::uint32_t skill) const {
  const SkillRow* learned = services_.Own.OwnCharacter() ? services_.World.Learned(skill) : nullptr;
  return learned ? learned : services_.Data.Data().SkillById(skill);
}

// Unlike Find, this doesn't fall back on the reference data: what he hasn't learned is not usable,
// whatever he wears.
bool LearnedSkills::IsUsable(std::uint32_t skill) const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const SkillRow* row = own ? services_.World.Learned(skill) : nullptr;
  return row && rules::SkillUsableWithEquipment(*row, *own, services_.Data.Data());
}

// Judged by the reference row alone, whether he has learned the skill or not. A buff must be timed
// and not cast on a place; a party buff needs neither, but has to work on an ally.
bool LearnedSkills::Fits(std::uint32_t skill, Use use) const {
  const SkillRow* row = services_.Data.Data().SkillById(skill);
  if (!row || row->Passive) return false;
  switch (use) {
    case Use::Attack:
      return rules::IsAttack(*row);
    case Use::Buff:
      return row->TimedBuff && !row->Strikes() && !rules::IsCastOnPlace(*row);
    case Use::PartyBuff:
      return row->OnAlly && !row->Strikes();
  }
  // Reached only by a value outside the enumeration.
  return false;
}

int LearnedSkills::PlaceIn(std::span<const std::uint32_t> skills, std::uint32_t skill) const {
  const gamedata::ReferenceData& data = services_.Data.Data();
  const SkillRow* row = data.SkillById(skill);
  const auto found = std::ranges::find_if(skills, [&](std::uint32_t one) {
    // Empty places, 0, are never compared by group. If the skill itself is unknown, only the very
    // same id counts as found.
    const SkillRow* other = one == skill || one == 0 || !row ? nullptr : data.SkillById(one);
    return one == skill || (other && other->Group == row->Group);
  });
  return found == skills.end() ? -1 : static_cast<int>(found - skills.begin());
}

std::vector<hud::GridEntry> LearnedSkills::List(Use use, std::uint32_t mastery) const {
  std::vector<hud::GridEntry> entries;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return entries;
  // A copy, because the bag's skills are added to it, each only if it isn't there yet.
  std::vector<std::uint32_t> known = own->Skills;
  for (const std::uint32_t id : services_.Things.Skills())
    if (std::ranges::find(known, id) == known.end()) known.push_back(id);
  std::vector<const SkillRow*> rows;
  for (const std::uint32_t id : known)
    if (Fits(id, use)) rows.push_back(services_.Data.Data().SkillById(id));
  // Where a server names every level, the highest one counts.
  std::ranges::sort(rows, [](const SkillRow* a, const SkillRow* b) {
    // Group upwards, level downwards: levels 3, 5 and 4 of one group come out as 5, 4, 3.
    return std::tuple(a->Group, -a->Level) < std::tuple(b->Group, -b->Level);
  });
  // Keeps the first of each run of equal groups, here level 5, and so relies on the sort above.
  const auto lower = std::ranges::unique(rows, {}, &SkillRow::Group);
  rows.erase(lower.begin(), lower.end());
  if (mastery != 0)
    std::erase_if(rows, [&](const SkillRow* row) { return row->Masteries[0] != mastery; });
  // False sorts before true, so usable skills lead. The id comes last and settles ties, which
  // keeps the order the same from call to call.
  std::ranges::sort(rows, {}, [this](const SkillRow* row) {
    return std::tuple(!IsUsable(row->Id), row->Masteries[0], row->MasteryLevels[0], row->Id);
  });
  for (const SkillRow* row : rows)
    entries.push_back({.Kind = static_cast<std::uint8_t>(net::QuickSlotKind::Skill),
                       .Id = row->Id,
                       .Name = std::string(services_.Data.LookUpText(row->NameKey)),
                       .Picture = std::string(row->IconPath),
                       .Grey = !IsUsable(row->Id)});
  return entries;
}

std::vector<std::uint32_t> LearnedSkills::Masteries() const {
  std::vector<std::uint32_t> masteries;
  // Masteries still at level 0 are left out; without an own character the list is empty.
  if (const net::OwnCharacterState* own = services_.Own.OwnCharacter())
    for (const auto& mastery : own->Masteries)
      if (mastery.Level > 0) masteries.push_back(mastery.Mastery);
  return masteries;
}

std::vector<hud::InfoLine> LearnedSkills::Tip(std::uint32_t skill) const {
  // Through Find, so the tip tells of the level he has learned where there is one.
  const SkillRow* row = Find(skill);
  return row ? services_.Info.SkillTipLines(*row) : std::vector<hud::InfoLine>();
}

}  // namespace automation
