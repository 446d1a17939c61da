/*
 * Draws and edits a list of skill cells that a page owns, beside a grid of learned skills filtered
 * by mastery. AskRows must run to fill the grid and the filter. A tapped skill is returned to the
 * page, which hands it to Add, whereas a carried one goes from DrawCells to Drop. Zero marks an
 * empty cell, and a list may be shorter than the full count, so readers check its size and both
 * ways of adding resize it first.
 */
#include "automation/window/skill_cells.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/skill_row.h"
#include "hud/kit/buttons.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/quick_slots.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

namespace {

// Written into a drag when a skill is picked up and compared when something is dropped, so other
// kinds of entries don't land in the cells.
constexpr auto SkillEntry = static_cast<std::uint8_t>(net::QuickSlotKind::Skill);

}  // namespace

void SkillCellsView::AskRows() {
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  masteries_ = parts_.Skills.Masteries();
  std::vector<std::string> names{std::string(skin.Word("All skills"))};
  for (const std::uint32_t id : masteries_) {
    const gamedata::MasteryRow* row = skin.Data().Data().Masteries->Find(id);
    // A mastery without a row still gets an empty name, since the places here must run alongside
    // masteries_, shifted by one for "All skills".
    names.emplace_back(row ? skin.Text(row->NameKey) : std::string_view());
  }
  names_.Set(std::move(names));
  // Another character may have fewer masteries. With three of them the range is 0 to 3: 0 lists
  // all skills, and 3 uses masteries_[2].
  mastery_ = std::clamp(mastery_, 0, static_cast<int>(masteries_.size()));
  learned_ = parts_.Skills.List(
      use_, mastery_ == 0 ? 0 : masteries_[static_cast<std::size_t>(mastery_) - 1]);
}

// Resets the view alone; the learned skills of the former character stay until AskRows runs again.
void SkillCellsView::ForgetCharacter() {
  Chosen = -1;
  mastery_ = 0;
  grid_.ScrollToTop();
}

// What lies there already and is carried to another cell changes places with that one.
void SkillCellsView::Drop(SkillCells& cells, std::size_t cell, std::uint32_t skill) {
  // A drag may begin outside these cells, so the skill is tested for this use before the list is
  // touched.
  if (!parts_.Skills.Fits(skill, use_)) return;
  cells.resize(SkillCellCount);
  // Keeps a skill from lying in two cells. With A in cell 2 and B in cell 5, dropping A on 5
  // leaves B in 2 and A in 5. A skill that is new to the list replaces what lay there.
  if (const int there = parts_.Skills.PlaceIn(cells, skill); there >= 0)
    std::swap(cells[static_cast<std::size_t>(there)], cells[cell]);
  else
    cells[cell] = skill;
  Chosen = static_cast<int>(cell);
}

void SkillCellsView::Add(SkillCells& cells, std::uint32_t skill) {
  cells.resize(SkillCellCount);
  // A skill that is already listed is just chosen, not added twice.
  if (const int there = parts_.Skills.PlaceIn(cells, skill); there >= 0) {
    Chosen = there;
    return;
  }
  // Fills the chosen cell if it is empty and gives up the choice, so the next tap doesn't aim at
  // the same cell. A filled cell is not overwritten; the skill then goes the ordinary way into the
  // list.
  if (Chosen >= 0 && cells[static_cast<std::size_t>(Chosen)] == 0)
    cells[static_cast<std::size_t>(std::exchange(Chosen, -1))] = skill;
  else
    AddToMacroList(cells, skill);
}

void SkillCellsView::DrawCell(engine::Gui& gui, Rect at, std::uint32_t skill, bool chosen,
                              bool marked) {
  // Nothing but painting happens here; touches are handled in DrawCells, which runs in the other
  // passes too.
  if (!gui.Repainting()) return;
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  hud::DrawSlot(gui, skin, at, {.Frame = chosen ? hud::SlotFrame::Chosen : hud::SlotFrame::Plain});
  const gamedata::SkillRow* row = skill == 0 ? nullptr : parts_.Skills.Find(skill);
  // A skill without data shows as a bare frame, though its cell still counts as filled.
  if (!row) return;
  {
    const bool usable = parts_.Skills.IsUsable(skill);
    // Ends with the inner block, so the mark drawn afterwards isn't greyed with the icon.
    const auto grey = gui.Enabled(usable);
    gui.Draw(skin.Data().Textures().InterfaceTexture(row->IconPath), at.Grown(-4),
             {.Color = {1, 1, 1, usable ? 1 : 0.45f}});
  }
  constexpr float Mark = 11;
  if (marked)
    gui.Box({at.Right() - Mark - 2, at.y + 2, Mark, Mark}, {.Fill = hud::ColorOf(hud::Dye::Madder),
                                                            .Line = hud::ink::Linen,
                                                            .LineWidth = 1.2f,
                                                            .Radius = Mark / 2});
}

void SkillCellsView::DrawCells(engine::Gui& gui, Rect at, SkillCells& cells,
                               std::span<const std::uint32_t> marked) {
  // Must agree with Width and Height, which allow for 12 columns and 2 rows. Cell 14 falls in
  // column 2 of row 1, thus 90 to the right and 45 down.
  constexpr std::size_t Columns = 12;
  hud::ItemDragState& drag = parts_.Kit.Drag;
  for (std::size_t i = 0; i < SkillCellCount; ++i) {
    const Rect cell{at.x + CellSide * static_cast<float>(i % Columns),
                    at.y + CellSide * static_cast<float>(i / Columns), CellSide - 2, CellSide - 2};
    const engine::GuiId id{"cell", i};
    const std::uint32_t skill = i < cells.size() ? cells[i] : 0;
    const int place = static_cast<int>(i);
    DrawCell(gui, cell, skill, Chosen == place || drag.IsOver(gui, id),
             skill != 0 && std::ranges::find(marked, skill) != marked.end());
    switch (drag.Touch(gui, id, cell)) {
      case hud::SlotTouch::Tap:
        // A second tap on the same cell takes the choice back.
        Chosen = Chosen == place ? -1 : place;
        break;
      case hud::SlotTouch::Hold:
        if (skill != 0) parts_.Kit.Tooltip->Show(gui, cell, parts_.Skills.Tip(skill), {});
        break;
      case hud::SlotTouch::Pull:
        // The icon needs the row, so a skill without data can't be carried. Picking up changes no
        // cell; that is left to Drop.
        if (const gamedata::SkillRow* row = skill == 0 ? nullptr : parts_.Skills.Find(skill))
          drag.Take({.From = hud::DragSource::Entry,
                     .Kind = SkillEntry,
                     .Id = skill,
                     .Icon = parts_.Kit.Skin().Data().Textures().InterfaceTexture(row->IconPath)});
        break;
      default:
        break;
    }
    const auto* dropped = drag.Dropped(gui, id);
    if (dropped && dropped->From == hud::DragSource::Entry && dropped->Kind == SkillEntry)
      Drop(cells, i, dropped->Id);
  }
}

Rect SkillCellsView::DrawChosen(engine::Gui& gui, Rect at, SkillCells& cells) {
  constexpr float Button = 116, Name = 200;
  const auto place = static_cast<std::size_t>(Chosen);
  const std::uint32_t skill = Chosen >= 0 && place < cells.size() ? cells[place] : 0;
  const gamedata::SkillRow* row = skill == 0 ? nullptr : parts_.Skills.Find(skill);
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  // An unknown skill passes this test on purpose of its number: it has no name to show, but the
  // button below can still remove it.
  if (!row && skill == 0) {
    hud::DrawText(gui, at, skin.Word("Tap a skill to add it. Cells can be carried."),
                  {.Size = hud::text_size::Note, .Ink = hud::ink::Hint, .Wrap = true});
    return {};
  }
  const Rect name{at.x + 4, at.y, Name, at.height};
  if (row) {
    const hud::ShortText level("{}", row->Level);
    hud::DrawText(gui, {name.x, name.y, name.width - 30, name.height}, skin.Text(row->NameKey),
                  {.Bold = true, .LeastSize = hud::text_size::Count});
    hud::DrawText(gui, name, level, {.Ink = hud::ink::Rare, .At = engine::Align::MiddleRight});
  }
  const Rect button{at.Right() - Button, at.y + 5, Button, at.height - 10};
  // Empties the cell without closing the gap or giving up the choice, so the next tapped skill
  // lands right here.
  if (hud::DrawButton(gui, skin, "remove", button, skin.Word("Remove"))) cells[place] = 0;
  // The space between name and button, with 8 free on either side. In a row 540 wide it starts at
  // 212 and is 204 wide.
  return {name.Right() + 8, at.y, button.x - name.Right() - 16, at.height};
}

std::uint32_t SkillCellsView::DrawLearned(engine::Gui& gui, Rect at,
                                          std::span<const std::uint32_t> taken) {
  const auto names = gui.Names("learned");
  if (parts_.Form.DropDown(gui, "mastery", {at.x, at.y, at.width, FormRowHeight}, "",
                           names_.Words(), mastery_)) {
    grid_.ScrollToTop();
    // Fetched at once, so the grid below already shows the newly picked mastery.
    AskRows();
  }
  const Rect rest{at.x, at.y + FormRowHeight + 4, at.width, at.height - FormRowHeight - 4};
  if (learned_.empty()) {
    hud::DrawText(gui, rest, parts_.Kit.Skin().Word("Nothing here yet"),
                  {.Ink = hud::ink::Hint, .At = engine::Align::MiddleCenter, .Wrap = true});
    return 0;
  }
  // The lit state matters to the painting alone, so the search through the taken skills is spared
  // in other passes.
  if (gui.Repainting())
    for (hud::GridEntry& entry : learned_) entry.Lit = parts_.Skills.PlaceIn(taken, entry.Id) >= 0;
  const int tapped = grid_.Draw(gui, parts_.Kit.Skin(), rest, learned_, &parts_.Kit.Drag);
  return tapped < 0 ? 0 : learned_[static_cast<std::size_t>(tapped)].Id;
}

bool SkillCellsView::SetView(std::string_view key, int value) {
  if (key == "first") {
    grid_.ScrollTo(std::max(0, value));
  } else if (key == "type") {
    // Bounded below here; AskRows cuts it down to the number of masteries.
    mastery_ = std::max(0, value);
    AskRows();
  } else {
    return false;
  }
  return true;
}

}  // namespace automation
