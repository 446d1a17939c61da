/*
 * Draws three pages of hunt settings and answers the scripts that turn to them. FieldPage and
 * ScrollPage edit the draft's macro settings in place, which reach the saved settings only when
 * the draft is saved, while PickUpPage changes the pet filter at once. AskRows prepares the words
 * and choices that Draw shows, so it has to run before the first Draw and again when the language
 * changes. SetView returns false for a key it doesn't know, so that another page can take it.
 */
#include "automation/window/field_pages.h"

#include <algorithm>
#include <array>

#include "features/pets/pet_pick_up.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/texts.h"
#include "rules/influences.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

namespace {

constexpr float Gap = 20;
// Ids of the drop-downs, shared by Draw and SetView. Their order is the number a script passes: 0
// is "range", 2 is "revive".
constexpr std::array<std::string_view, 3> Lists{"range", "berserk", "revive"};

}  // namespace

// ---- The field

void FieldPage::AskRows() {
  std::vector<std::string> words;
  for (int i = 0; i < static_cast<int>(HuntRanges.size()); ++i) words.push_back(HuntRangeLabel(i));
  ranges_.Set(std::move(words));
  // The vector has just been moved from and its content is unspecified, so it is cleared before it
  // is filled again.
  words.clear();
  for (const std::string_view label : BerserkLabels)
    words.push_back(MonsterWord(parts_.Kit.Skin(), label));
  monsters_.Set(std::move(words));
}

void FieldPage::Draw(engine::Gui& gui, Rect at) {
  MacroSettings& macro = parts_.Draft.Macro;
  hud::Form& form = parts_.Form;
  // Two columns with a gap between them: a width of 420 gives (420 - 20) / 2 = 200 for each.
  Rect row{at.x, at.y, (at.width - Gap) / 2, FormRowHeight};
  // Hands out the current row and steps down by one, so the order of the calls below is the order
  // on the screen.
  const auto next = [&row] {
    const Rect place = row;
    row.y += FormRowHeight;
    return place;
  };
  form.DropDown(gui, Lists[0], next(), Word("Range"), ranges_.Words(), macro.RangeIndex);
  form.DropDown(gui, Lists[1], next(), Word("Berserk"), monsters_.Words(), macro.BerserkIndex);
  // Translated anew in each pass, so these words, unlike the two lists above, don't depend on
  // AskRows.
  std::array<std::string_view, ReviveLabels.size()> revive;
  std::ranges::transform(ReviveLabels, revive.begin(),
                         [this](std::string_view label) { return Word(label); });
  form.DropDown(gui, Lists[2], next(), Word("After death"), revive, macro.ReviveIndex);
  // Back to the top for the right column: with 200 wide columns it starts 220 from the left edge.
  row = {at.x + row.width + Gap, at.y, row.width, FormRowHeight};
  form.Check(gui, "centre", next(), Word("Return to the middle"), macro.ReturnToCentre);
  form.Check(gui, "fight back", next(), Word("Strike back"), macro.FightBack);
  form.Check(gui, "loot", next(), Word("Pick up what falls"), macro.PickLoot);
  // He goes on, and the screen is dark.
  row = {at.x, at.y + 3 * FormRowHeight, row.width, FormRowHeight};
  form.Check(gui, "sleep", next(), Word("Sleep mode"), macro.SleepMode);
  // Held in a named variable so that it still applies to the stepper below; the check box above is
  // drawn before it and stays at full strength.
  const auto faint = gui.Opacity(macro.SleepMode ? 1 : 0.6f);
  form.Stepper(gui, "minutes", next(), Word("After minutes"), macro.SleepMinutes, {1, 60});
}

bool FieldPage::SetView(std::string_view key, int value) {
  // Kept within -1 and the last list: 7 becomes 2, and -5 becomes -1, which closes the list.
  if (key == "combo") open_ = std::clamp(value, -1, static_cast<int>(Lists.size()) - 1);
  if (key != "combo" && key != "comboFirst") return key == "huntFirst";  // all its rows show
  // "comboFirst" scrolls the list that an earlier "combo" chose: 1 and then 4 unfolds "berserk"
  // from entry 4. At -1 the index is raised to 0 just to stay inside the array, since Unfold then
  // closes the form and ignores the id.
  Unfold(Lists[static_cast<std::size_t>(std::max(0, open_))], open_,
         key == "comboFirst" ? value : 0);
  return true;
}

// ---- Scrolls

void ScrollPage::AskRows() {
  const gamedata::ReferenceData& data = parts_.Kit.Skin().Data().Data();
  things_.AskRows(
      Word("Nothing"),
      [&data](const gamedata::ObjectRow& item) {
        // An item that grants a skill is still left out if that skill can't be found in the data.
        return rules::GrantsSkill(item) && rules::SkillOfItem(data, item);
      },
      parts_.Draft.Macro.Scrolls);
}

void ScrollPage::Draw(engine::Gui& gui, Rect at) {
  constexpr int Lines = Rows / 2;
  std::vector<std::uint32_t>& scrolls = parts_.Draft.Macro.Scrolls;
  const float wide = (at.width - Gap) / 2;
  for (int i = 0; i < Rows; ++i) {
    const Rect row{at.x + static_cast<float>(i / Lines) * (wide + Gap),
                   at.y + static_cast<float>(i % Lines) * FormRowHeight, wide, FormRowHeight};
    const auto place = static_cast<std::size_t>(i);
    const Rect slot{row.x + 4, row.y + 2, hud::SlotSide, hud::SlotSide};
    // The vector ends at its last filled place, so rows beyond it read as 0, the empty choice.
    std::uint32_t item = place < scrolls.size() ? scrolls[place] : 0;
    if (things_.Draw(gui, {"scroll", place}, row, slot, item)) {
      // Grown before it is indexed. With {a} saved, choosing b in row 3 gives {a, 0, 0, b}: gaps
      // stay so that b keeps its row. Zeros at the end are cut, so emptying row 3 leaves {a}
      // again.
      scrolls.resize(std::max(scrolls.size(), place + 1));
      scrolls[place] = item;
      while (!scrolls.empty() && scrolls.back() == 0) scrolls.pop_back();
    }
    hud::DrawText(
        gui, {slot.Right() + 12, row.y, row.Right() - slot.Right() - 12, row.height},
        things_.NameOf(item),
        {.Ink = item != 0 ? hud::ink::Linen : hud::ink::Hint, .LeastSize = hud::text_size::Count});
  }
  hud::DrawText(gui, {at.x, at.Bottom() - 40, at.width, 36},
                Word("He reads them again when their buff has ended."),
                {.Size = hud::text_size::Note,
                 .Ink = hud::ink::Hint,
                 .At = engine::Align::MiddleCenter,
                 .Wrap = true});
}

bool ScrollPage::SetView(std::string_view key, int value) {
  if (key != "scrollOpen" && key != "scrollRow") return false;
  open_ = std::clamp(value, -1, Rows - 1);
  // Raised to 0 before the cast, as -1 would turn into a huge unsigned number.
  const auto place = static_cast<std::uint64_t>(std::max(0, open_));
  if (key == "scrollOpen") Unfold({"scroll", place}, open_);
  return true;
}

// ---- What is picked up

void PickUpPage::Draw(engine::Gui& gui, Rect at) {
  using Kind = features::PetFilter::Kind;
  constexpr float Below = 4;
  const Rect tabs{at.x, at.y, at.width, hud::TabRow::Height};
  const Rect rows{at.x, tabs.Bottom() + Below, at.width, at.height - tabs.height - Below};
  const int kind =
      rows_.Draw(gui, parts_.Kit.Skin(), parts_.Form, tabs, rows, page_,
                 [this](int one) { return gathering_.Filter().Has(static_cast<Kind>(one)); });
  if (kind < 0) return;
  // Flips one kind in a copy and hands the whole filter back, so the change takes effect through
  // SetFilter alone.
  features::PetFilter changed = gathering_.Filter();
  changed.Set(static_cast<Kind>(kind), !changed.Has(static_cast<Kind>(kind)));
  gathering_.SetFilter(changed);
}

bool PickUpPage::SetView(std::string_view key, int value) {
  if (key != "filter") return false;
  page_ = std::clamp(value, 0, hud::PetFilterRows::Pages - 1);
  return true;
}

}  // namespace automation
