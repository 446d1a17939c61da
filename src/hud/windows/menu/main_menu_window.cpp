/*
 * Lays out the game's menu as a scrolled grid of four columns with a title, the purse and a row of
 * links, and runs the action of the entry that is tapped. Collect puts the entries that show into
 * shown_ and links_, as indices into Entries with their badge texts, and the drawing goes by those
 * lists. So Entries must keep its order between Collect and the next drawing. A tap comes back
 * from DrawEntries or DrawLinks to Draw, which notes page and scroll position in tapped_ before
 * Press closes the menu; OnOpened and OnClosed go by that note.
 */
#include "hud/windows/menu/main_menu_window.h"

#include <algorithm>
#include <array>

#include "hud/hud_kit.h"
#include "hud/kit/new_mark.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "net/records/own_character.h"

namespace hud {
namespace {

using engine::Rect;
using Place = MenuEntry::Place;

constexpr float Width = 420, Margin = 10, Head = 38, CellHeight = 80, Icon = 46, Links = 50;
constexpr std::size_t Columns = 4, Rows = 4;

void DrawBadge(engine::Gui& gui, Rect icon, const std::string& badge) {
  const TextLook look{.Size = text_size::Count,
                      .Ink = ink::OnButton,
                      .At = engine::Align::MiddleCenter,
                      .Bold = true};
  const float width = std::max(18.0f, gui.MeasureText(badge, StyleOf(look)).x + 8);
  // The mark sticks out over the icon's right edge: by 5 at the least width of 18, by 10 at a
  // width of 28. From there on its left end stays 18 inside the edge, so a longer text grows to
  // the right and leaves the picture visible.
  const Rect mark{icon.Right() - std::min(width / 2 + 4, 18.0f), icon.y - 4, width, 18};
  gui.Box(mark, {.Fill = ColorOf(Dye::Madder), .Line = ink::Linen, .LineWidth = 1, .Radius = 9});
  DrawText(gui, mark, badge, look);
}

}  // namespace

void MainMenuWindow::Members(MemberTable& table) {
  HudWindow::Members(table);
  table.Add("Page", Page);
  table.AddOperation("Press", [this](std::string_view label) { Press(label); });
}

MenuEntry* MainMenuWindow::Find(std::string_view label) {
  const auto found = std::ranges::find(Entries, label, &MenuEntry::Label);
  return found == Entries.end() ? nullptr : &*found;
}

// IsNew may be empty and is tested before it is called. An entry that is hidden counts for
// nothing, however new it is.
bool MainMenuWindow::HasNews() const {
  return std::ranges::any_of(Entries, [](const MenuEntry& entry) {
    return entry.IsNew && entry.IsNew() && entry.IsShown();
  });
}

// Draw presses by label too, so labels must be unique: of two alike, the first in Entries would
// act for both.
bool MainMenuWindow::Press(std::string_view label) {
  const MenuEntry* entry = Find(label);
  if (!entry || !entry->IsOn()) return false;
  // Closed before the action runs, so that an action which opens this menu again has the last
  // word.
  Open = false;
  entry->Action();
  return true;
}

// Whoever taps the same entry again finds it in the same place.
void MainMenuWindow::OnOpened() {
  // Collect sets the scroll position to the top, so the old one can only be put back after it. If
  // the extras are gone, Collect has turned to page 0, and a position noted on page 1 is not used.
  Collect();
  if (Page == tapped_.Page) scrolled_ = tapped_.Scrolled;
}

// The page goes back to that of the last tapped entry, even if the player has turned to the other
// one since.
void MainMenuWindow::OnClosed() {
  Page = tapped_.Page;
}

void MainMenuWindow::ForgetCharacter() {
  tapped_ = {};
  Page = 0;
}

// "extras" gives page 1 and every other word page 0. An unknown word therefore turns to the first
// page as well, but returns false.
bool MainMenuWindow::Turn(std::string_view page) {
  Page = page == "extras";
  return page.empty() || Page != 0;
}

void MainMenuWindow::Collect() {
  scrolled_ = {0, 0};
  shown_.clear();
  links_.clear();
  hasExtras_ = !Classic && std::ranges::any_of(Entries, [](const MenuEntry& entry) {
    return entry.On == Place::Extra && entry.IsShown();
  });
  // Without extras there are no tabs, so a menu left on page 1 would be empty with no way back.
  if (!hasExtras_) Page = 0;
  for (std::size_t i = 0; i < Entries.size(); ++i) {
    const MenuEntry& entry = Entries[i];
    if (!entry.IsShown()) continue;
    // Visibility and badge are asked for here and kept until the next Collect, whereas IsOn and
    // IsNew are asked at each drawing.
    ShownEntry shown{i, entry.Badge ? entry.Badge() : std::string()};
    // Links stand in their row on both pages. With Classic they go into the grid like the rest,
    // and links_ stays empty.
    if (entry.On == Place::Link && !Classic)
      links_.push_back(std::move(shown));
    else if (Classic || (entry.On == Place::Extra) == (Page == 1))
      shown_.push_back(std::move(shown));
  }
}

// Below each other, so that the tabs have room beside them.
void MainMenuWindow::DrawPurse(engine::Gui& gui, Rect at) const {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own) return;
  // Without the callback silk counts as unknown, as with a negative answer. Gold then has the
  // whole height to itself instead of the upper half.
  const std::int64_t silk = SilkNow ? SilkNow() : -1;
  const float line = silk < 0 ? at.height : at.height / 2;
  const ShortText gold("{} {}",
                       std::string_view(GroupedNumber(static_cast<std::int64_t>(own->Gold))),
                       skin_.TextOr("UIIT_STT_GOLD", "Gold"));
  DrawText(gui, {at.x, at.y, at.width, line}, gold,
           {.Size = text_size::Note, .Ink = ink::Rare, .At = engine::Align::MiddleRight});
  if (silk < 0) return;
  DrawText(gui, {at.x, at.y + line, at.width, line},
           ShortText("{} {}", std::string_view(GroupedNumber(silk)), skin_.Word("Silk")),
           {.Size = text_size::Note, .Ink = ink::Fine, .At = engine::Align::MiddleRight});
}

bool MainMenuWindow::DrawTabs(engine::Gui& gui, Rect at) {
  const std::array labels{skin_.Word("Menu"), skin_.Word("Extras")};
  return tabs_.Draw(gui, "tabs", at, labels, Page, TabRow::Kind::Sub);
}

bool MainMenuWindow::DrawEntry(engine::Gui& gui, engine::GuiId id, Rect at, const MenuEntry& entry,
                               const std::string& badge) const {
  const bool on = entry.IsOn();
  const auto enabled = gui.Enabled(on);
  const bool tapped = gui.HitButton(id, at);
  // A grey entry gets no highlight under the pointer.
  const bool touched = on && gui.IsHovered(id);
  if (touched) gui.Box(at.Grown(-2), {.Fill = ink::ChosenRow, .Radius = 4});
  const Rect icon{at.Center().x - Icon / 2, at.y + 5, Icon, Icon};
  {
    // The braces end the opacity with the picture. The words below show the state by their ink
    // instead.
    const auto faint = gui.Opacity(on ? 1.0f : 0.45f);
    skin_.Draw(gui, entry.Icon, icon, {.KeepAspect = true});
  }
  DrawText(gui, {at.x + 2, icon.Bottom() + 1, at.width - 4, at.Bottom() - icon.Bottom() - 1},
           skin_.TextOr(entry.Key, entry.Label),
           {.Size = text_size::Count,
            .Ink = !on                 ? ink::Disabled
                   : entry.Highlighted ? ink::Saffron
                                       : ink::Linen,
            .At = engine::Align::UpperCenter,
            .Wrap = true});
  if (entry.IsNew && entry.IsNew()) DrawNewMark(gui, icon);
  if (!badge.empty()) DrawBadge(gui, icon, badge);
  return tapped;
}

// Returns the tapped entry instead of running it, since an action may change what this loop walks
// through.
const MenuEntry* MainMenuWindow::DrawEntries(engine::Gui& gui, Rect at) {
  // Rounded up: five entries take (5 + 3) / 4 = 2 rows.
  const std::size_t rows = (shown_.size() + Columns - 1) / Columns;
  const auto inside =
      gui.Scroll("entries", at, scrolled_, {at.width, CellHeight * static_cast<float>(rows)});
  const float width = (at.width - 8) / Columns;
  const MenuEntry* pressed = nullptr;
  for (std::size_t i = 0; i < shown_.size(); ++i) {
    const MenuEntry& entry = Entries[shown_[i].Index];
    // Counted from the corner of the scrolled area, not of the window. With 400 units of width a
    // cell is 98 wide, so the sixth entry (i = 5) stands at 98, 80.
    const Rect cell{width * static_cast<float>(i % Columns),
                    CellHeight * static_cast<float>(i / Columns), width, CellHeight};
    // The id takes the index in Entries, not the place in the grid, so it stays with its entry
    // when others appear or vanish.
    if (DrawEntry(gui, {"entry", shown_[i].Index}, cell, entry, shown_[i].Badge)) pressed = &entry;
  }
  return pressed;
}

const MenuEntry* MainMenuWindow::DrawLinks(engine::Gui& gui, Rect at) const {
  constexpr float Side = 38, Gap = 12;
  gui.Fill({at.x, at.y, at.width, 1}, ink::Line);
  // Each link takes its side and one gap: three take 150, which leaves 242 of 400 for the words.
  // Half a gap stays free on either side of the row.
  const float taken = static_cast<float>(links_.size()) * (Side + Gap);
  const float words = at.width - taken - 8;
  DrawText(gui, {at.x + 6, at.y + 6, words, 20}, skin_.TextOr("TVM_MENU_JOIN_US", "Join us"),
           {.Size = text_size::Note, .Bold = true});
  DrawText(gui, {at.x + 6, at.y + 25, words, 18},
           skin_.TextOr("TVM_MENU_JOIN_US_SUB", "news, events, help"),
           {.Size = text_size::Count, .Ink = ink::Second});
  const MenuEntry* pressed = nullptr;
  float left = at.Right() - taken + Gap / 2;
  for (const ShownEntry& link : links_) {
    const MenuEntry& entry = Entries[link.Index];
    const engine::GuiId id{"link", link.Index};
    const Rect icon{left, at.y + (at.height - Side) / 2 + 1, Side, Side};
    // The area to tap is 48 wide and the links are 50 apart, so neighbours don't overlap.
    if (gui.HitButton(id, icon.Grown(5))) pressed = &entry;
    if (gui.IsHovered(id)) gui.Box(icon.Grown(3), {.Fill = ink::ChosenRow, .Radius = Side});
    skin_.Draw(gui, entry.Icon, icon, {.KeepAspect = true});
    left += Side + Gap;
  }
  return pressed;
}

Rect MainMenuWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!Open) return {};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  // From here on all is measured in window units. The burger button and the safe area come in
  // screen pixels and must be divided by the unit first.
  const engine::Vec2 size = screen.Size / unit;
  // Beside it: closes, and presses nothing else.
  if (gui.Hears("outside", {0, 0, size.x, size.y})) {
    // Other events that are heard here are used up too, but leave the menu open.
    if (gui.Event().Kind == engine::GuiEventKind::Press) Open = false;
    gui.Use();
    return {};
  }
  const Rect burger = Anchor();
  const float foot = links_.empty() ? 0 : Links;
  const float top = std::max(8.0f, burger.Bottom() / unit + 4);
  const float above = TitleHeight + Head;
  const float room = screen.Safe.Bottom() / unit - top - 6;
  // As high on both pages.
  const std::size_t rows = Classic ? (shown_.size() + Columns - 1) / Columns : Rows;
  const float wanted = above + CellHeight * static_cast<float>(rows) + foot + Margin;
  const float right = std::min(burger.Right(), screen.Safe.Right()) / unit;
  // Right-aligned with the burger button, but never further left than 4 units inside the safe
  // area. If the room below is less than wanted, the window is cut to it and the grid scrolls.
  const Rect at{std::max(screen.Safe.x / unit + 4, right - Width), top, Width,
                std::min(wanted, room)};

  const net::OwnCharacterState* own = kit_.OwnCharacter();
  const ShortText title =
      own ? ShortText("{}  ·  {}", own->Name, level_.Of(skin_, own->Level)) : ShortText("");
  if (DrawWindow(gui, skin_, "close", at, {.Title = title, .Strip = Dye::Walnut, .Cross = true}))
    Open = false;
  const Rect head{at.x + Margin, at.y + TitleHeight, at.width - 2 * Margin, Head - 3};
  // The lists still hold the entries of the page before, so they are gathered again before the
  // grid is drawn.
  if (hasExtras_ && DrawTabs(gui, {head.x, head.y, head.width / 2, TabRow::SubHeight})) Collect();
  DrawPurse(gui, {head.Center().x, head.y + 3, head.width / 2 - 8, head.height - 1});

  const Rect list{head.x, at.y + above, head.width, at.height - above - foot - Margin / 2};
  const MenuEntry* pressed = DrawEntries(gui, list);
  if (foot > 0)
    if (const MenuEntry* link = DrawLinks(gui, {head.x, list.Bottom(), head.width, foot}))
      pressed = link;
  if (pressed) {
    // Noted before Press, which closes the menu. Links leave the note alone, as they look the same
    // on either page.
    if (pressed->On != Place::Link) tapped_ = {Page, scrolled_};
    Press(pressed->Label);
  }
  // Empty as soon as the cross or an entry has closed the menu in this very drawing.
  return Open ? gui.ToScreen(at) : Rect{};
}

}  // namespace hud
