/*
 * Shows the entries of a menu in two scrolling columns, below a row for the hunt where that is
 * available. OnOpened picks the visible entries and stores their indices in shown_, through which
 * the drawing reaches Entries. A tap and a script both end in Press, which closes the panel and
 * runs the entry's action.
 */
#include "hud/windows/server_menu/ombrelis_menu_panel.h"

#include <algorithm>

#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

void OmbrelisMenuPanel::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Press", [this](std::string_view label) { Press(label); });
}

// Visibility and badges are asked once per opening and stay as they are until the next. The
// indices hold only as long as Entries keeps its order.
void OmbrelisMenuPanel::OnOpened() {
  scrolled_ = {0, 0};
  shown_.clear();
  for (std::size_t i = 0; i < Entries.size(); ++i)
    if (Entries[i].IsShown())
      shown_.push_back({i, Entries[i].Badge ? Entries[i].Badge() : std::string()});
}

bool OmbrelisMenuPanel::Press(std::string_view label) {
  const auto entry = std::ranges::find(Entries, label, &MenuEntry::Label);
  // Asked anew, since an entry may have been switched off after it was drawn. An unknown label
  // gives false, too.
  if (entry == Entries.end() || !entry->IsOn()) return false;
  // Closed before the action runs, so that whatever the action opens isn't closed after it.
  Open = false;
  entry->Action();
  return true;
}

bool OmbrelisMenuPanel::DrawEntry(engine::Gui& gui, std::size_t place, Rect at) const {
  constexpr float Icon = 40, Gap = 10;
  const MenuEntry& entry = Entries[shown_[place].Index];
  const engine::GuiId id{"entry", shown_[place].Index};
  const bool on = entry.IsOn();
  const auto enabled = gui.Enabled(on);
  const bool tapped = gui.HitButton(id, at);
  if (on && gui.IsHovered(id)) gui.Box(at.Grown(-2), {.Fill = ink::ChosenRow, .Radius = 4});
  const Rect icon{at.x + 8, at.Center().y - Icon / 2, Icon, Icon};
  {
    const auto faint = gui.Opacity(on ? 1.0f : 0.45f);
    skin_.Draw(gui, entry.Icon, icon, {.KeepAspect = true});
  }
  const float words = icon.Right() + Gap;
  const std::string& badge = shown_[place].Badge;
  Rect label{words, at.y, at.Right() - words - 4, at.height};
  if (!badge.empty()) {
    DrawText(gui, {words, at.Center().y, label.width, at.height / 2 - 4}, badge,
             {.Size = text_size::Note, .Ink = ink::Second});
    // With a badge the two share the height: of 60 the label gets the upper 34, and the badge 26
    // from the middle down.
    label.height = at.height / 2 + 4;
  }
  DrawText(gui, label, skin_.TextOr(entry.Key, entry.Label),
           {.Ink = on ? ink::Linen : ink::Disabled, .LeastSize = text_size::Count});
  return tapped;
}

void OmbrelisMenuPanel::DrawHunt(engine::Gui& gui, Rect at) {
  constexpr float Wide = 126, Gap = 12;
  const bool runs = Hunt.IsRunning();
  // Three gaps: before the words, after them, and between the two buttons.
  DrawText(gui, {at.x + Gap, at.y, at.width - 2 * Wide - 3 * Gap, at.height},
           skin_.Word("Auto Hunt"),
           {.Ink = runs ? ink::Saffron : ink::Linen, .LeastSize = text_size::Count});
  if (DrawButton(gui, skin_, "hunt", {at.Right() - Wide, at.y + 4, Wide, at.height - 8},
                 skin_.Word(runs ? "Stop" : "Start")))
    runs ? Hunt.Stop() : Hunt.Toggle();
  if (!DrawButton(gui, skin_, "options",
                  {at.Right() - 2 * Wide - Gap, at.y + 4, Wide, at.height - 8},
                  skin_.Word("Settings"), {.Enabled = static_cast<bool>(Hunt.OpenOptions)}))
    return;
  Open = false;
  Hunt.OpenOptions();
}

void OmbrelisMenuPanel::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Margin = 12, Top = 44, High = 60, HuntHigh = 44;
  constexpr std::size_t Columns = 2;
  Rect body{Margin, Top, size.x - 2 * Margin, size.y - Top - Margin};
  if (Hunt.IsAvailable()) {
    DrawHunt(gui, {body.x, body.y, body.width, HuntHigh});
    // The entries, or the words that there are none, begin below the hunt row.
    body.y += HuntHigh;
    body.height -= HuntHigh;
  }
  if (shown_.empty())
    return DrawText(gui, body, skin_.Word("Not available on this server"),
                    {.Ink = ink::Second, .At = engine::Align::MiddleCenter, .Wrap = true});
  // Rounded up: five entries need (5 + 1) / 2 = 3 rows, and the fourth, i = 3, stands in column 1
  // of row 1.
  const std::size_t rows = (shown_.size() + Columns - 1) / Columns;
  const float width = (body.width - 8) / Columns;
  // Empty means no tap, so an entry needs a label to be pressed. Press looks it up again by that
  // label and takes the first that matches.
  std::string_view pressed;
  {
    const auto inside =
        gui.Scroll("entries", body, scrolled_, {body.width, High * static_cast<float>(rows)});
    for (std::size_t i = 0; i < shown_.size(); ++i)
      if (DrawEntry(gui, i,
                    {width * static_cast<float>(i % Columns),
                     High * static_cast<float>(i / Columns), width, High}))
        pressed = Entries[shown_[i].Index].Label;
  }
  if (!pressed.empty()) Press(pressed);
}

}  // namespace hud
