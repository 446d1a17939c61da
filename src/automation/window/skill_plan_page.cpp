/*
 * Edits the ordered list of masteries and skills to learn, which lives in the draft's SkillUp
 * part, while the levels he knows already are asked of the plan. AskRows gathers the masteries he
 * has, and ListChoices turns the picked one into offers, each with its greatest level. A tap on an
 * offer goes through Add into the goals on the left, where DrawChosen moves, relevels or removes
 * the selected one. Steps that change goals or offers raise revision_, which both lists are given
 * when drawn.
 */
#include "automation/window/skill_plan_page.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "automation/company/skill_plan.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/skill_row.h"
#include "hud/kit/buttons.h"
#include "net/records/own_character.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

namespace {

// Add takes no new goal beyond this, yet still raises those already in the list.
constexpr std::size_t MostGoals = 40;
constexpr float Gap = 12;

// Cuts off a .ddj ending, so "a/b.ddj" becomes "a/b"; a name without it comes back unchanged.
std::string PictureOf(std::string_view icon) {
  if (icon.ends_with(".ddj")) icon.remove_suffix(4);
  return std::string(icon);
}

}  // namespace

SkillPlanPage::SkillPlanPage(const HuntPageParts& parts, const SkillPlan& plan)
    : HuntPage(parts), plan_(plan), catalog_(parts.Kit.Skin().Data()) {
  for (hud::ListView* list : {&goals_, &choices_})
    list->Columns = {{.Label = "", .Share = 0.2f},
                     {.Label = ""},
                     {.Label = "", .Share = 0.4f, .At = engine::Align::MiddleRight}};
  // Both callbacks hold this, so the page must stay at its address once built. A goal he has
  // reached stays in the list, greyed: level 5 for a goal of 3 reads "5 / 3".
  goals_.Fill = [this](int row, hud::ListRow& made) {
    const Goal& goal = Goals()[static_cast<std::size_t>(row)];
    const int level = plan_.LevelOf(goal);
    made.Grey = level >= goal.Level;
    FillRow(made, goal, fmt::format("{} / {}", level, goal.Level));
  };
  choices_.Fill = [this](int row, hud::ListRow& made) {
    const Goal& choice = offered_[static_cast<std::size_t>(row)];
    const int level = plan_.LevelOf(choice);
    made.Grey = level >= choice.Level;  // he knows all of it
    FillRow(made, choice, std::to_string(level));
  };
}

// Shown only borrows its texts, and FillRow copies them at once. An id without a table row gives
// empty views, and the row then reads "?".
SkillPlanPage::Shown SkillPlanPage::Describe(const Goal& goal) const {
  const gamedata::GameDataContext& data = parts_.Kit.Skin().Data();
  if (goal.Mastery) {
    const gamedata::MasteryRow* row = data.Data().Masteries->Find(goal.Id);
    return row ? Shown{row->IconPath, data.LookUpText(row->NameKey)} : Shown();
  }
  const gamedata::SkillRow* row = data.Data().SkillById(goal.Id);
  return row ? Shown{row->IconPath, data.LookUpText(row->NameKey)} : Shown();
}

// A mastery ends at the highest level, from 140 down, for which the table gives more than zero
// skill points, or at 1. A skill is recognised by the id of its first level and sought only under
// masteries_, so these must be filled before. One not found there answers with the goal's own
// level, which keeps the stepper from raising it.
int SkillPlanPage::GreatestLevel(const Goal& goal) {
  if (goal.Mastery) {
    const gamedata::LevelTable& levels = *parts_.Kit.Skin().Data().Data().Levels;
    int level = 140;
    while (level > 1 && levels.SkillPoints(level) <= 0) --level;
    return level;
  }
  for (const std::uint32_t mastery : masteries_)
    for (const hud::SkillCatalog::Skill& skill : catalog_.Of(mastery))
      if (!skill.Levels.empty() && skill.Levels.front()->Id == goal.Id)
        return skill.Levels.back()->Level;
  return goal.Level;
}

void SkillPlanPage::FillRow(hud::ListRow& made, const Goal& goal, std::string levels) const {
  const Shown shown = Describe(goal);
  made.Cells = {hud::ListCell::Picture(PictureOf(shown.Icon)),
                shown.Name.empty() ? std::string("?") : std::string(shown.Name),
                hud::ListCell(std::move(levels), hud::ink::Second)};
}

// The mastery itself, and all that comes with it.
void SkillPlanPage::ListChoices() {
  // mastery_ is used as an index without a check, so it must be in range before the call. Without
  // masteries the offers stay empty.
  offered_.clear();
  if (masteries_.empty()) return;
  const std::uint32_t mastery = masteries_[static_cast<std::size_t>(mastery_)];
  offered_.push_back({.Mastery = true, .Id = mastery, .Level = 0});
  offered_.back().Level = GreatestLevel(offered_.back());
  for (const hud::SkillCatalog::Skill& skill : catalog_.Of(mastery))
    if (!skill.Levels.empty())
      offered_.push_back(
          {.Mastery = false, .Id = skill.Levels.front()->Id, .Level = skill.Levels.back()->Level});
}

void SkillPlanPage::AskRows() {
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  goals_.Empty = Word("Tap what he shall learn.");
  // masteries_ and names_ stay in step: a mastery without a table row is left out of both, so an
  // index from the drop-down fits either.
  masteries_.clear();
  std::vector<std::string> names;
  if (const net::OwnCharacterState* own = parts_.Kit.OwnCharacter())
    for (const net::MasteryLevel& known : own->Masteries)
      if (const auto* row = skin.Data().Data().Masteries->Find(known.Mastery)) {
        masteries_.push_back(known.Mastery);
        names.emplace_back(skin.Text(row->NameKey));
      }
  names_.Set(std::move(names));
  // There may be fewer masteries than before: index 4 with two left becomes 1. With none it
  // becomes 0, and ListChoices returns before using it.
  mastery_ = std::clamp(mastery_, 0, std::max(0, static_cast<int>(masteries_.size()) - 1));
  ListChoices();
  ++revision_;
}

void SkillPlanPage::ForgetCharacter() {
  mastery_ = 0;
  // At -1 DrawChosen returns at once, so an old index can't edit a goal of the next character.
  goals_.Selected = choices_.Selected = -1;
}

// One level more than he has, or than is planned already.
void SkillPlanPage::Add(const Goal& choice) {
  if (plan_.LevelOf(choice) >= choice.Level) return;
  std::vector<Goal>& goals = Goals();
  const auto same = std::ranges::find_if(goals, [&choice](const Goal& goal) {
    return goal.Mastery == choice.Mastery && goal.Id == choice.Id;
  });
  // Known 3, not planned, greatest 5: the goal becomes 4, the next tap makes it 5, and further
  // taps leave it there. The larger number counts, so a goal he has outgrown goes on from his real
  // level.
  const int planned = std::max(plan_.LevelOf(choice), same == goals.end() ? 0 : same->Level);
  const int level = std::min(planned + 1, choice.Level);
  // Taken before push_back, which may invalidate the iterator. For a new goal this is the old
  // size, the very index it gets. When the list is full it lies one past the end, and DrawChosen
  // clears it.
  goals_.Selected = static_cast<int>(same - goals.begin());
  if (same != goals.end())
    same->Level = level;
  else if (goals.size() < MostGoals)
    goals.push_back({choice.Mastery, choice.Id, level});
  ++revision_;
}

void SkillPlanPage::DrawChosen(engine::Gui& gui, Rect at) {
  constexpr float Arrow = 44, Remove = 110, High = 40, Space = 6;
  std::vector<Goal>& goals = Goals();
  const int count = static_cast<int>(goals.size());
  // A selection past the end is dropped before it can index the goals.
  if (goals_.Selected >= count) goals_.Selected = -1;
  const int chosen = goals_.Selected;
  if (chosen < 0) return;
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  // The selection follows the goal, so repeated taps carry the same one along. There is no range
  // check here: the buttons are enabled only where a neighbour exists.
  const auto move = [&](int to) {
    std::swap(goals[static_cast<std::size_t>(chosen)], goals[static_cast<std::size_t>(to)]);
    goals_.Selected = to;
    ++revision_;
  };
  const Rect up{at.x, at.y + 4, Arrow, High}, down{up.Right() + Space, up.y, Arrow, High};
  const Rect remove{at.Right() - Remove, up.y, Remove, High};
  // Returns at once, because chosen now names the neighbour and not the goal that moved.
  if (hud::DrawButton(gui, skin, "up", up, "▲", {.Enabled = chosen > 0})) return move(chosen - 1);
  if (hud::DrawButton(gui, skin, "down", down, "▼", {.Enabled = chosen + 1 < count}))
    return move(chosen + 1);
  Goal& goal = goals[static_cast<std::size_t>(chosen)];
  // The stepper has no label, so the label's share is zero for this one call. It must be put back
  // before the return below, or later controls of the form would lose theirs.
  const float share = std::exchange(parts_.Form.LabelShare, 0.0f);
  if (parts_.Form.Stepper(
          gui, "level",
          {down.Right() + Space, at.y, remove.x - down.Right() - 2 * Space, at.height}, "",
          goal.Level, {1, GreatestLevel(goal)}))
    ++revision_;
  parts_.Form.LabelShare = share;
  if (!hud::DrawButton(gui, skin, "remove", remove, Word("Remove"))) return;
  // Nothing may use goal after this, for it would refer to the next one or to none.
  goals.erase(goals.begin() + chosen);
  goals_.Selected = -1;
  ++revision_;
}

void SkillPlanPage::Draw(engine::Gui& gui, Rect at) {
  const float half = (at.width - Gap) / 2;
  const Rect left{at.x, at.y, half, at.height}, right{at.x + half + Gap, at.y, half, at.height};
  parts_.Form.Check(gui, "learns", {left.x, left.y, half, FormRowHeight}, Word("Learns by himself"),
                    parts_.Draft.Extras.SkillUp.On);
  const float lists = at.y + FormRowHeight + 4;
  goals_.Draw(gui, parts_.Kit.Skin(), "goals",
              {left.x, lists, half, at.Bottom() - lists - FormRowHeight - 4},
              static_cast<int>(Goals().size()), revision_);
  DrawChosen(gui, {left.x, at.Bottom() - FormRowHeight, half, FormRowHeight});
  if (parts_.Form.DropDown(gui, "mastery", {right.x, right.y, half, FormRowHeight}, Word("Mastery"),
                           names_.Words(), mastery_)) {
    // Until this runs offered_ belongs to the former mastery; choices_ is drawn below with its
    // count and must find the new one.
    ListChoices();
    choices_.ScrollToTop();
    ++revision_;
  }
  const auto event =
      choices_.Draw(gui, parts_.Kit.Skin(), "choices", {right.x, lists, half, at.Bottom() - lists},
                    static_cast<int>(offered_.size()), revision_);
  using enum hud::ListView::Act;
  // Either act adds the offer. The row still fits, as offered_ has not changed since the list was
  // drawn.
  if (event.Did == Chosen || event.Did == Details)
    Add(offered_[static_cast<std::size_t>(event.Row)]);
}

bool SkillPlanPage::SetView(std::string_view key, int value) {
  // For an empty list the upper bound would be -1, below the lower one, which clamp does not
  // allow; max makes it 0.
  const auto within = [value](std::size_t count) {
    return std::clamp(value, 0, std::max(0, static_cast<int>(count) - 1));
  };
  if (key == "skMastery") {
    mastery_ = within(masteries_.size());
    ListChoices();
    ++revision_;
  } else if (key == "skFirst") {
    choices_.ScrollTo(within(offered_.size()));
  } else if (key == "skOrderFirst") {
    goals_.ScrollTo(within(Goals().size()));
  } else {
    return false;
  }
  return true;
}

}  // namespace automation
