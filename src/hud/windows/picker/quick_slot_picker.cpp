/*
 * Lets the player fill or empty a quick slot by tapping. `ShowFor` sets the slot and looks for a
 * tab with something that fits; `Fill` loads and sorts that tab's entries, and `DrawBody` shows
 * them until a tap ends in `Choose`.
 */
#include "hud/windows/picker/quick_slot_picker.h"

#include <algorithm>

#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

namespace {

constexpr int Tabs = 3;
constexpr float Margin = 12, TabsTop = 38, GridTop = 86, Footer = 56;

}  // namespace

bool QuickSlotPicker::Fill(int tab) {
  // `filled_` remembers whose entries are loaded; `DrawBody` notices a change of tab by `Page`
  // differing from it.
  filled_ = Page = tab;
  entries_ = Entries(static_cast<Tab>(tab));
  for (GridEntry& entry : entries_) entry.Enabled = Fits(slot_, entry.Kind, entry.Id);
  // What fits comes first.
  std::ranges::stable_partition(entries_, &GridEntry::Enabled);
  // Those that fit were moved to the front, so the first entry answers for all of them.
  return !entries_.empty() && entries_.front().Enabled;
}

void QuickSlotPicker::ShowFor(int slot) {
  slot_ = slot;
  Open = true;
  grid_.ScrollToTop();
  // Tries Items, then Skills. Actions is left for last and is filled even if nothing there fits.
  for (int tab = Tabs - 1; tab > 0; --tab)
    if (Fill(tab)) return;
  Fill(0);
}

void QuickSlotPicker::AskRows() {
  Fill(std::clamp(Page, 0, Tabs - 1));
}

void QuickSlotPicker::Choose(std::uint8_t kind, std::uint32_t id) {
  Close();
  Pick(slot_, kind, id);
}

void QuickSlotPicker::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const std::array<std::string_view, Tabs> labels{skin_.Word("Actions"), skin_.Word("Skills"),
                                                  skin_.Word("Items")};
  tabs_.Draw(gui, "tabs", {Margin, TabsTop, size.x - 2 * Margin, TabRow::Height}, labels, Page);
  if (Page != filled_) {
    AskRows();
    grid_.ScrollToTop();
  }
  const Rect grid{Margin, GridTop, size.x - 2 * Margin, size.y - GridTop - Footer};
  if (entries_.empty())
    DrawText(gui, grid, skin_.Word("Nothing here yet"),
             {.Ink = ink::Hint, .At = engine::Align::MiddleCenter});
  const int tapped = grid_.Draw(gui, skin_, grid, entries_);
  const bool empties =
      DrawButton(gui, skin_, "empty", {size.x - Margin - 128, size.y - Footer + 10, 128, 36},
                 skin_.Word("Empty"));
  // Kind 0 with id 0 stands for an empty slot.
  if (empties) return Choose(0, 0);
  if (tapped < 0) return;
  const GridEntry chosen = entries_[static_cast<std::size_t>(tapped)];
  Choose(chosen.Kind, chosen.Id);
}

}  // namespace hud
