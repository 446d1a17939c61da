/*
 * Groups the rows of the skill table into skills with rising levels and files them under a
 * mastery. Of compares the data's generation with the one last built from and rebuilds before the
 * lookup, so a reload is noticed at the next call. Learned and After then search the sorted levels
 * of one skill.
 */
#include "hud/windows/skills/skill_catalog.h"

#include <algorithm>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_table.h"

namespace hud {

using gamedata::SkillRow;

const SkillRow* SkillCatalog::Skill::Learned(std::span<const std::uint32_t> skills) const {
  for (auto level = Levels.rbegin(); level != Levels.rend(); ++level)
    if (std::ranges::find(skills, (*level)->Id) != skills.end()) return *level;
  return nullptr;
}

// Null in gives the first level, so an unlearned skill needs no case of its own.
const SkillRow* SkillCatalog::Skill::After(const SkillRow* learned) const {
  const auto next = std::ranges::find_if(
      Levels, [&](const SkillRow* row) { return !learned || row->Level > learned->Level; });
  return next == Levels.end() ? nullptr : *next;
}

void SkillCatalog::Build() {
  generation_ = data_.Generation();
  skills_.clear();
  std::unordered_map<std::uint32_t, std::pair<std::uint32_t, std::size_t>> places;  // by group
  for (const SkillRow& row : data_.Data().Skills->All()) {
    const std::uint32_t mastery = row.Masteries[0];
    if (mastery == 0 || row.Hidden || !row.Service) continue;
    std::vector<Skill>& skills = skills_[mastery];
    // The first row of a group settles its mastery and index; later rows join it there, whatever
    // mastery they name.
    const auto [place, isNew] = places.try_emplace(row.Group, mastery, skills.size());
    if (isNew) skills.emplace_back();
    skills_[place->second.first][place->second.second].Levels.push_back(&row);
  }
  for (auto& [mastery, skills] : skills_) {
    for (Skill& skill : skills)
      std::ranges::stable_sort(skill.Levels, {}, [](const SkillRow* row) { return row->Level; });
    // Needs the levels sorted already: the lowest one gives the key.
    std::ranges::stable_sort(
        skills, {}, [](const Skill& skill) { return skill.Levels.front()->MasteryLevels[0]; });
  }
}

std::span<const SkillCatalog::Skill> SkillCatalog::Of(std::uint32_t mastery) {
  if (generation_ != data_.Generation()) Build();
  const auto found = skills_.find(mastery);
  return found == skills_.end() ? std::span<const Skill>() : std::span<const Skill>(found->second);
}

}  // namespace hud
