/*
 * Works out what a skill does to whoever is under it from its effect rows and its look row, and
 * keeps the answer, even for unknown skills, until the game data is loaded anew.
 */
#include "combat/looks/skill_traits.h"

#include <algorithm>

#include "combat/effects/skill_shows.h"
#include "engine/platform/texts.h"
#include "gamedata/tables/skill_row.h"

namespace combat {

const SkillTraits& SkillTraitsTable::Of(std::uint32_t skill) {
  shows_.Table();
  // `Hawk` points into the rows of the load it was found in, so a new load must empty the table.
  if (load_ != shows_.Loads()) {
    load_ = shows_.Loads();
    known_.clear();
  }
  const auto found = known_.find(skill);
  return found != known_.end() ? found->second : known_.emplace(skill, Find(skill)).first->second;
}

SkillTraits SkillTraitsTable::Find(std::uint32_t id) const {
  SkillTraits traits;
  const gamedata::SkillRow* skill = shows_.Skill(id);
  if (!skill) return traits;
  traits.Freezes = skill->Freezes;
  for (const SkillEffectSetRow& row : shows_.Of("", shows_.PlayedSkillRow(*skill)).Rows) {
    if (!traits.Tint) traits.Tint = TintOfControl(row.Control);
    if (!traits.Hawk && row.IsHawk()) traits.Hawk = &row;
  }
  const SkillLookRow* look = shows_.LookOf(*skill);
  if (!look) return traits;
  for (const std::string_view word : engine::Split(look->Look, ',')) {
    const std::string_view name = engine::Trim(word);
    traits.Hides |= name == "hide";
    traits.Reveals |= name == "dtt";
    traits.RevealsPlayers |= name == "dttp";
  }
  traits.Scale = std::max(0.0f, look->ResizeScale);
  // Negative times count as 0; 1500 ms become 1.5 s.
  traits.ScaleSeconds = static_cast<float>(std::max(0, look->ResizeMs)) / 1000;
  return traits;
}

}  // namespace combat
