/*
 * Draws the switches for what a pet fetches, two columns to a page, and tells the caller which one
 * was pressed. The choices themselves stay with the caller: `isOn` reads them in each pass, and
 * the answer is a kind to be switched there.
 */
#include "hud/windows/pets/pet_filter_rows.h"

#include <algorithm>
#include <array>

#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

namespace {

struct Tab {
  std::string_view Label;
  int First = 0, End = 0;  // of the kinds
};
// `End` is one past the last kind. The ranges join without a gap from 0 to 17, and the kinds index
// `Names`.
constexpr Tab Tabs[] = {
    {"General", 0, 6}, {"Equipment", 6, 11}, {"Alchemy", 11, 14}, {"Others", 14, 17}};
constexpr std::array<std::string_view, PetFilterRows::Kinds> Names{
    "Picks things up", "Only my own drops", "Gold",        "Draughts",    "Scrolls",   "Ammunition",
    "Weapons",         "Shields",           "Armour",      "Jewels",      "Rare ones", "Elixirs",
    "Magic stones",    "Materials",         "Quest items", "Trade goods", "All else"};

}  // namespace

std::string_view PetFilterRows::NameOf(int kind) {
  return Names[static_cast<std::size_t>(kind)];
}

int PetFilterRows::Draw(engine::Gui& gui, const SkinPainter& skin, Form& form, Rect tabs, Rect at,
                        int& page, const std::function<bool(int kind)>& isOn) {
  constexpr float Gap = 24;
  constexpr int Columns = 2;
  static_assert(std::size(Tabs) == Pages);
  labels_.clear();
  for (const Tab& tab : Tabs) labels_.push_back(skin.Word(tab.Label));
  page = std::clamp(page, 0, Pages - 1);
  row_.Draw(gui, "tabs", tabs, labels_, page);
  const Tab& tab = Tabs[page];
  const float wide = (at.width - Gap) / Columns;
  int switched = -1;
  for (int kind = tab.First; kind < tab.End; ++kind) {
    // Places count from the start of the page: kind 8 on the second page is place 2, so it starts
    // the second row.
    const int place = kind - tab.First;
    const Rect row{at.x + static_cast<float>(place % Columns) * (wide + Gap),
                   at.y + 4 + static_cast<float>(place / Columns) * FormRowHeight, wide,
                   FormRowHeight};
    bool on = isOn(kind);
    // Kind 0 rules the rest: while it is off, the others are disabled, but it stays enabled itself
    // so that it can be switched on again.
    const auto deaf = gui.Enabled(kind == 0 || isOn(0));
    if (form.Check(gui, {"kind", static_cast<std::uint64_t>(kind)}, row, skin.Word(NameOf(kind)),
                   on))
      switched = kind;
  }
  DrawText(
      gui, {at.x, at.Bottom() - 44, at.width, 40},
      skin.Word("Without a choice it fetches everything."),
      {.Size = text_size::Note, .Ink = ink::Hint, .At = engine::Align::MiddleCenter, .Wrap = true});
  return switched;
}

}  // namespace hud
