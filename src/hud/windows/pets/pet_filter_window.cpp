#include "hud/windows/pets/pet_filter_window.h"

#include <algorithm>
#include <array>

#include "hud/hud_kit.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;

namespace {

struct Tab {
  std::string_view Label;
  int First = 0, End = 0;  // of the kinds
};
constexpr Tab Tabs[] = {
    {"General", 0, 6}, {"Equipment", 6, 11}, {"Alchemy", 11, 14}, {"Others", 14, 17}};
constexpr std::array<std::string_view, PetFilterWindow::Kinds> Names{
    "Picks things up", "Only my own drops", "Gold",        "Draughts",    "Scrolls",   "Ammunition",
    "Weapons",         "Shields",           "Armour",      "Jewels",      "Rare ones", "Elixirs",
    "Magic stones",    "Materials",         "Quest items", "Trade goods", "All else"};

}  // namespace

void PetFilterWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Switch", [this](int kind) { Switch(kind, !IsOn(kind)); });
}

void PetFilterWindow::OnOpened() {
  if (HasPet()) return;
  Open = false;
  kit_.AddSystemLogLine(skin_.TextOr("TVM_PF_NO_PET", "No pick pet is summoned."), 0);
}

void PetFilterWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Gap = 24;
  constexpr int Columns = 2;
  const WindowBody body = DivideWindow(size, {.Tabs = true});
  labels_.clear();
  for (const Tab& tab : Tabs) labels_.push_back(skin_.Word(tab.Label));
  Page = std::clamp(Page, 0, static_cast<int>(std::size(Tabs)) - 1);
  row_.Draw(gui, "tabs", body.Tabs, labels_, Page);
  const Tab& tab = Tabs[Page];
  const float wide = (body.Contents.width - Gap) / Columns;
  for (int kind = tab.First; kind < tab.End; ++kind) {
    const int place = kind - tab.First;
    const Rect at{body.Contents.x + static_cast<float>(place % Columns) * (wide + Gap),
                  body.Contents.y + 4 + static_cast<float>(place / Columns) * FormRowHeight, wide,
                  FormRowHeight};
    bool on = IsOn(kind);
    const auto deaf = gui.Enabled(kind == 0 || IsOn(0));
    if (form_.Check(gui, {"kind", static_cast<std::uint64_t>(kind)}, at,
                    skin_.Word(Names[static_cast<std::size_t>(kind)]), on))
      Switch(kind, on);
  }
  DrawText(
      gui, {body.Contents.x, body.Contents.Bottom() - 44, body.Contents.width, 40},
      skin_.Word("Without a choice it fetches everything."),
      {.Size = text_size::Note, .Ink = ink::Hint, .At = engine::Align::MiddleCenter, .Wrap = true});
}

}  // namespace hud
