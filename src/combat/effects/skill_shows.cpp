/*
 * Finds which motion, effect rows and look belong to a skill, and remembers motion and rows by
 * skill and body group. Table compares the address of the current game data with the one it loaded
 * from and rebuilds everything when they differ. Of and IsLaterStep therefore call it before they
 * touch found_ or before_.
 */
#include "combat/effects/skill_shows.h"

#include <algorithm>
#include <array>

#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/tables/skill_table.h"
#include "world/body/model_store.h"

namespace combat {

namespace {

// "SKILL_CH_SWORD_SMASH_A" for its third level, "..._A_03".
std::string_view WithoutLevel(std::string_view codeName) {
  // Cuts just digits that follow an underscore: "SMASH_A_03" becomes "SMASH_A", while "SMASH2" and
  // a name of digits alone stay whole.
  const std::size_t end = codeName.find_last_not_of("0123456789");
  const bool numbered = end != std::string_view::npos && end + 1 < codeName.size();
  return numbered && codeName[end] == '_' ? codeName.substr(0, end) : codeName;
}

// Under which the table may know it, the closest first.
std::array<std::string_view, 3> NamesOf(const gamedata::SkillRow& skill) {
  return {skill.CodeName, WithoutLevel(skill.CodeName), skill.GroupCode};
}

}  // namespace

const SkillEffectTable& SkillShows::Table() {
  const gamedata::GameSnapshot* data = models_.Data();
  if (data != tableOf_) {
    // The remembered shows point into rows of the old table, so they must go before it is
    // replaced.
    found_.clear();
    table_ = data ? SkillEffectTable(*data) : SkillEffectTable();
    tableOf_ = data;
    ++loads_;
    before_.clear();
    if (data && data->Reference)
      for (const gamedata::SkillRow& skill : data->Reference->Skills->All())
        if (skill.NextInChain != 0) before_.try_emplace(skill.NextInChain, skill.Id);
  }
  return table_;
}

const gamedata::SkillRow* SkillShows::Skill(std::uint32_t id) const {
  const gamedata::GameSnapshot* data = models_.Data();
  return data && data->Reference && id != 0 ? data->Reference->SkillById(id) : nullptr;
}

// A skill that is its own root, or whose root can't be found, stands for itself.
const gamedata::SkillRow& SkillShows::PlayedSkillRow(const gamedata::SkillRow& skill) const {
  const gamedata::SkillRow* root = skill.RootSkill != skill.Id ? Skill(skill.RootSkill) : nullptr;
  return root ? *root : skill;
}

const SkillLookRow* SkillShows::LookOf(const gamedata::SkillRow& skill) {
  for (const std::string_view name : NamesOf(PlayedSkillRow(skill)))
    if (const SkillLookRow* look = Table().Look(name)) return look;
  return nullptr;
}

// Walks back to the start of the chain. In 10 -> 11 -> 12, skill 12 gets to 10 and is a later
// step; 10 has none before it and isn't. The limit of 16 steps ends the walk when it gets caught
// in a circle that doesn't contain the skill.
bool SkillShows::IsLaterStep(const gamedata::SkillRow& skill) {
  constexpr int LongestChain = 16;
  Table();
  std::uint32_t first = skill.Id;
  for (int step = 0; step < LongestChain; ++step) {
    const auto before = before_.find(first);
    if (before == before_.end()) return first != skill.Id;
    first = before->second;
    if (first == skill.Id) return false;  // it leads back to itself
  }
  return true;
}

// Table comes first, since it may clear found_ and with it the list referred to below. A show
// without motion or rows is remembered too, so it isn't searched for again.
SkillShow SkillShows::Of(std::string_view group, const gamedata::SkillRow& skill) {
  Table();
  std::vector<Found>& shows = found_[skill.Id];
  const auto found = std::ranges::find(shows, group, &Found::Group);
  if (found != shows.end()) return found->Show;
  return shows.emplace_back(Found{std::string(group), Find(group, skill)}).Show;
}

// Takes the first fitting row in the set's order. Event 0 fits any blow, another Event just the
// blow of that number.
const SkillEffectSetRow* SkillShow::FlightOf(int number, EffectPhase phase) const {
  const auto found = std::ranges::find_if(Rows, [number, phase](const SkillEffectSetRow& row) {
    return row.Flies() && row.Phase == phase && row.Damage == 0 &&
           (row.Event == 0 || row.Event == number);
  });
  return found == Rows.end() ? nullptr : &*found;
}

// Motion and rows are searched for separately, so one may come from the full code name and the
// other from the group. It reads table_ as it is; Of has brought it up to date.
SkillShow SkillShows::Find(std::string_view group, const gamedata::SkillRow& skill) const {
  SkillShow show;
  for (const std::string_view name : NamesOf(skill)) {
    if (name.empty()) continue;
    if (!show.Motion) show.Motion = table_.MotionRow(group, name);
    if (show.Rows.empty()) show.Rows = table_.EffectSetRows(name);
  }
  // Event 0 counts as one blow: damage rows with Events 0 and 3 give first 1, then 3.
  for (const SkillEffectSetRow& row : show.Rows)
    if (row.Damage != 0) show.Hits = std::max({show.Hits, 1, row.Event});
  return show;
}

}  // namespace combat
