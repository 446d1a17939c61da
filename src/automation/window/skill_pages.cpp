/*
 * Three pages for the skills of the automatic hunt: attacks by kind of monster, own buffs, and
 * buffs for party members. They share the view of learned skills and write into the same draft.
 * The first two fill fixed cells, while the third keeps rows of skill, member and a mark for the
 * fallen. AskRows prepares words and skills in matching order, so that a place picked in a
 * drop-down leads to its value.
 */
#include "automation/window/skill_pages.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/skill_row.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "rules/revival.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

namespace {

constexpr float Gap = 8;

// Beside the cells.
Rect LearnedPlace(Rect at) {
  const float left = at.x + SkillCellsView::Width + Gap;
  return {left, at.y, at.Right() - left, at.height};
}

}  // namespace

// ---- Attack

void AttackPage::AskRows() {
  cells_.AskRows();
  constexpr std::string_view Types[] = {
      "General",        "Champion",      "Unique",          "Giant",
      "Elite",          "Strong",        "General (Party)", "Champion (Party)",
      "Unique (Party)", "Giant (Party)", "Elite (Party)",   "Strong (Party)"};
  // Each list by monster type needs its word, in the order of TypeSkills: six types met alone,
  // then the same six in parties.
  static_assert(std::size(Types) == 2 * MonsterTypes);
  std::vector<std::string> words{std::string(Word("All monsters"))};
  for (const std::string_view type : Types) words.push_back(MonsterWord(parts_.Kit.Skin(), type));
  types_.Set(std::move(words));

  // Place 0 means no skill and pairs with the first word below; from there on both lists must grow
  // in step.
  imbueSkills_ = {0};
  for (const hud::GridEntry& skill : parts_.Skills.List(LearnedSkills::Use::Buff, 0))
    imbueSkills_.push_back(skill.Id);
  const std::uint32_t now = parts_.Draft.Macro.ImbueSkill;
  // A skill set earlier may be missing from the learned buffs; it is added so that the drop-down
  // can still show it.
  if (parts_.Skills.PlaceIn(imbueSkills_, now) < 0) imbueSkills_.push_back(now);
  words = {std::string(Word("No skill"))};
  for (std::size_t i = 1; i < imbueSkills_.size(); ++i) {
    const gamedata::SkillRow* row = parts_.Skills.Find(imbueSkills_[i]);
    // Even an unknown skill gets a word, or the names after it would belong to the wrong skills.
    words.emplace_back(row ? parts_.Kit.Skin().Text(row->NameKey) : std::string_view("?"));
  }
  imbues_.Set(std::move(words));
}

SkillCells& AttackPage::Cells() {
  MacroSettings& macro = parts_.Draft.Macro;
  // List 0 holds the skills against all monsters, and the others are shifted by one: list 7,
  // "General (Party)", is TypeSkills[6].
  if (list_ == 0) return macro.AttackSkills;
  return macro.TypeSkills[static_cast<std::size_t>(list_) - 1];
}

void AttackPage::DrawImbue(engine::Gui& gui, Rect at) {
  std::uint32_t& skill = parts_.Draft.Macro.ImbueSkill;
  int chosen = parts_.Skills.PlaceIn(imbueSkills_, skill);
  if (parts_.Form.DropDown(gui, "imbue", at, Word("Before each fight"), imbues_.Words(), chosen))
    skill = imbueSkills_[static_cast<std::size_t>(chosen)];
}

void AttackPage::Draw(engine::Gui& gui, Rect at) {
  const float half = (SkillCellsView::Width - Gap) / 2;
  hud::Form& form = parts_.Form;
  // The form is shared with the other pages, so the old share is put back once the two drop-downs
  // are drawn.
  const float share = std::exchange(form.LabelShare, 0.34f);  // two in a row
  // A chosen cell number would point into another list after the change, so the choice is dropped.
  if (form.DropDown(gui, "types", {at.x, at.y, half, FormRowHeight}, Word("Against"),
                    types_.Words(), list_))
    cells_.Chosen = -1;
  // The order of the words is the meaning of OrderIndex: 0 is "First ready", 1 is "In turn".
  const std::string_view orders[] = {Word("First ready"), Word("In turn")};
  form.DropDown(gui, "order", {at.x + half + Gap, at.y, half, FormRowHeight}, Word("Skill order"),
                orders, parts_.Draft.Macro.OrderIndex);
  form.LabelShare = share;
  Rect row{at.x, at.y + FormRowHeight + Gap, SkillCellsView::Width, SkillCellsView::Height};
  // Asked for after the drop-down, so a newly picked list appears in this same drawing.
  cells_.DrawCells(gui, row, Cells());
  row = {row.x, row.Bottom() + 2, row.width, FormRowHeight};
  cells_.DrawChosen(gui, row, Cells());
  row.y += FormRowHeight;
  DrawImbue(gui, row);
  if (IsEmpty(Cells()))
    hud::DrawText(gui, {row.x + 4, row.Bottom(), row.width - 8, 40},
                  list_ != 0 ? Word("Without skills of their own, those for all monsters.")
                             : parts_.Kit.Skin().Text("TVM_HUNT_SLOT_SKILLS"),
                  {.Size = hud::text_size::Note, .Ink = hud::ink::Hint, .Wrap = true});
  // Comes after the cells are drawn, so an added skill is seen there at the next drawing.
  if (const std::uint32_t skill = cells_.DrawLearned(gui, LearnedPlace(at), Cells()))
    cells_.Add(Cells(), skill);
}

bool AttackPage::SetView(std::string_view key, int value) {
  // The first bound is the list for all monsters and the last is the twelfth type, which keeps
  // Cells() within its array.
  if (key == "mobType")
    list_ = std::clamp(value, 0, static_cast<int>(2 * MonsterTypes));
  else if (key == "order")
    parts_.Draft.Macro.OrderIndex = std::clamp(value, 0, 1);
  else
    return cells_.SetView(key, value);
  return true;
}

void AttackPage::ForgetCharacter() {
  list_ = 0;
  cells_.ForgetCharacter();
}

// ---- Buffs

void BuffPage::Draw(engine::Gui& gui, Rect at) {
  MacroSettings& macro = parts_.Draft.Macro;
  Rect row{at.x, at.y + Gap, SkillCellsView::Width, SkillCellsView::Height};
  cells_.DrawCells(gui, row, macro.BuffSkills, macro.FightOnly);
  row = {row.x, row.Bottom() + 2, row.width, FormRowHeight};
  const auto chosen = static_cast<std::size_t>(cells_.Chosen);
  // Read before DrawChosen, whose button may empty the cell during that call; the check below then
  // still knows its skill.
  const std::uint32_t skill =
      cells_.Chosen >= 0 && chosen < macro.BuffSkills.size() ? macro.BuffSkills[chosen] : 0;
  const Rect free = cells_.DrawChosen(gui, row, macro.BuffSkills);
  if (skill != 0) {
    bool marked = std::ranges::find(macro.FightOnly, skill) != macro.FightOnly.end();
    if (parts_.Form.Check(gui, "fights", free, Word("Only in fights"), marked)) {
      // Taken out before it may be put in, so a skill stands there once at most. The mark belongs
      // to the skill and not to the cell, so it moves along when the skill is carried.
      std::erase(macro.FightOnly, skill);
      if (marked) macro.FightOnly.push_back(skill);
    }
  }
  if (const std::uint32_t tapped = cells_.DrawLearned(gui, LearnedPlace(at), macro.BuffSkills)) {
    cells_.Add(macro.BuffSkills, tapped);
    // Add may have given up the choice. Choosing the skill again offers "Only in fights" for it
    // right away; if it found no place, the result is negative and nothing is chosen.
    cells_.Chosen = parts_.Skills.PlaceIn(macro.BuffSkills, tapped);
  }
}

bool BuffPage::SetView(std::string_view key, int value) {
  if (key != "markfight") return cells_.SetView(key, value);
  cells_.Chosen = std::clamp(value, -1, static_cast<int>(SkillCellCount) - 1);
  return true;
}

// ---- For the party

PartyBuffPage::PartyBuffPage(const HuntPageParts& parts) : HuntPage(parts) {
  rows_.Columns = {{.Label = "", .Share = 0.16f}, {.Label = "", .Share = 1}, {.Label = ""}};
  // Captures this page, so it must stay where it was built. The draft is read when a row is
  // filled, not now.
  rows_.Fill = [this](int row, hud::ListRow& made) {
    const auto& wish = parts_.Draft.PartyBuffs.Rows[static_cast<std::size_t>(row)];
    const gamedata::SkillRow* skill = parts_.Skills.Find(wish.Skill);
    std::string whom = wish.Member.empty() ? std::string(Word("Everybody")) : wish.Member;
    if (wish.ForDead) whom.append(" †");
    std::string_view icon = skill ? skill->IconPath : std::string_view();
    // The picture cell gets the path without its ending: "skill.ddj" becomes "skill".
    if (icon.ends_with(".ddj")) icon.remove_suffix(4);
    made.Cells = {hud::ListCell::Picture(std::string(icon)),
                  skill ? std::string(parts_.Kit.Skin().Text(skill->NameKey)) : std::string("?"),
                  hud::ListCell(std::move(whom), hud::ink::Second)};
    made.Grey = !parts_.Skills.IsUsable(wish.Skill);
  };
}

void PartyBuffPage::AskRows() {
  cells_.AskRows();
  rows_.Empty = Word("Tap a skill to add it.");
  // The empty name at place 0 means everybody. Only its shown copy gets the translated word below,
  // so the draft doesn't depend on the language.
  members_ = {""};
  const net::OwnCharacterState* own = parts_.Kit.OwnCharacter();
  if (own && own->Party->InParty)
    for (const net::PartyMember& member : own->Party->Members)
      if (member.Name != own->Name) members_.push_back(member.Name);
  // Members named in the rows stay on offer after they have left the party, or their rows would
  // show no choice.
  for (const auto& row : parts_.Draft.PartyBuffs.Rows)
    if (std::ranges::find(members_, row.Member) == members_.end()) members_.push_back(row.Member);
  std::vector<std::string> names = members_;
  names[0] = Word("Everybody");
  names_.Set(std::move(names));
  // The names and what can be used may have changed even if the rows themselves have not.
  ++revision_;
}

void PartyBuffPage::DrawChosen(engine::Gui& gui, Rect at) {
  constexpr float Button = 116, Whom = 230;
  auto& rows = parts_.Draft.PartyBuffs.Rows;
  const int count = static_cast<int>(rows.size());
  // Rows may have gone since the last drawing, and the index is used unchecked from here on.
  if (rows_.Selected >= count) rows_.Selected = -1;
  if (rows_.Selected < 0) return;
  // This reference ends with the erase below, which therefore comes last.
  auto& row = rows[static_cast<std::size_t>(rows_.Selected)];
  const auto found = std::ranges::find(members_, row.Member);
  // -1 shows no choice, for a member who came into the draft after the last AskRows.
  int member = found == members_.end() ? -1 : static_cast<int>(found - members_.begin());
  if (parts_.Form.DropDown(gui, "member", {at.x, at.y, Whom, at.height}, "", names_.Words(),
                           member)) {
    row.Member = members_[static_cast<std::size_t>(member)];
    ++revision_;
  }
  const Rect button{at.Right() - Button, at.y + 5, Button, at.height - 10};
  if (parts_.Form.Check(gui, "dead", {at.x + Whom, at.y, button.x - at.x - Whom - Gap, at.height},
                        Word("Only the fallen"), row.ForDead))
    ++revision_;
  if (!hud::DrawButton(gui, parts_.Kit.Skin(), "remove", button, Word("Remove"))) return;
  rows.erase(rows.begin() + rows_.Selected);
  rows_.Selected = -1;
  ++revision_;
}

void PartyBuffPage::Draw(engine::Gui& gui, Rect at) {
  auto& rows = parts_.Draft.PartyBuffs.Rows;
  const Rect list{at.x, at.y, SkillCellsView::Width, at.height - FormRowHeight - 4};
  rows_.Draw(gui, parts_.Kit.Skin(), "rows", list, static_cast<int>(rows.size()), revision_);
  DrawChosen(gui, {at.x, list.Bottom() + 4, list.width, FormRowHeight});
  // Nothing is lit as taken, because the same skill may stand in several rows for different
  // members.
  const std::uint32_t skill = cells_.DrawLearned(gui, LearnedPlace(at), {});
  if (skill == 0 || rows.size() >= SkillCellCount) return;
  const gamedata::SkillRow* row = parts_.Skills.Find(skill);
  // A skill that calls back the dead starts with the mark for the fallen; one without data does
  // not. The member stays empty, which means everybody.
  rows.push_back({.Skill = skill, .ForDead = row && rules::CallsBack(*row)});
  // Selects the new row, so that DrawChosen offers its member and its mark at the next drawing.
  rows_.Selected = static_cast<int>(rows.size()) - 1;
  ++revision_;
}

bool PartyBuffPage::SetView(std::string_view key, int value) {
  const int last = static_cast<int>(parts_.Draft.PartyBuffs.Rows.size()) - 1;
  if (key == "partySel")
    rows_.Selected = std::clamp(value, -1, last);
  else if (key == "partyFirst")
    rows_.ScrollTo(std::clamp(value, 0, std::max(0, last)));
  else if (key == "nameOpen")
    Unfold("member", value);
  else
    return cells_.SetView(key, value);
  return true;
}

}  // namespace automation
