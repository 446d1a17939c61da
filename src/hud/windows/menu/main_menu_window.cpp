#include "hud/windows/menu/main_menu_window.h"

#include <algorithm>
#include <fmt/format.h>

#include "hud/kit/new_mark.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "net/records/own_character.h"

namespace hud {
namespace {

using engine::Rect;

constexpr float kWidth = 420, kMargin = 10, kHead = 30, kCellHeight = 84, kIcon = 48;
constexpr std::size_t kColumns = 4;

bool IsOn(const MenuEntry& entry) {
  return entry.Action && (!entry.Enabled || entry.Enabled());
}

}  // namespace

void MainMenuWindow::Members(MemberTable& table) {
  HudWindow::Members(table);
  table.AddOperation("Press", [this](std::string_view label) { Press(label); });
}

MenuEntry* MainMenuWindow::Find(std::string_view label) {
  const auto found = std::ranges::find(Entries, label, &MenuEntry::Label);
  return found == Entries.end() ? nullptr : &*found;
}

bool MainMenuWindow::HasNews() const {
  return std::ranges::any_of(Entries, [](const MenuEntry& entry) {
    return entry.IsNew && entry.IsNew() && (!entry.Shown || entry.Shown());
  });
}

bool MainMenuWindow::Press(std::string_view label) {
  const MenuEntry* entry = Find(label);
  if (!entry || !IsOn(*entry)) return false;
  Open = false;
  entry->Action();
  return true;
}

void MainMenuWindow::OnOpened() {
  scrolled_ = {0, 0};
  shown_.clear();
  for (std::size_t i = 0; i < Entries.size(); ++i) {
    const MenuEntry& entry = Entries[i];
    if (entry.Shown && !entry.Shown()) continue;
    shown_.push_back({i, entry.Badge ? entry.Badge() : std::string()});
  }
}

void MainMenuWindow::DrawHead(engine::Gui& gui, Rect at) const {
  const net::OwnCharacterState* own = Own();
  if (!own) return;
  const ShortText gold("{} {}",
                       std::string_view(GroupedNumber(static_cast<std::int64_t>(own->Gold))),
                       skin_.TextOr("UIIT_STT_GOLD", "Gold"));
  DrawText(gui, at, gold, {.Size = text_size::Note, .Ink = ink::Rare});
  if (SilkNow)
    DrawText(gui, at,
             ShortText("{} {}", std::string_view(GroupedNumber(SilkNow())), skin_.Word("Silk")),
             {.Size = text_size::Note, .Ink = ink::Fine, .At = engine::Align::MiddleRight});
}

bool MainMenuWindow::DrawEntry(engine::Gui& gui, engine::GuiId id, Rect at, const MenuEntry& entry,
                               const std::string& badge) const {
  const bool on = IsOn(entry);
  const auto enabled = gui.Enabled(on);
  const bool tapped = gui.HitButton(id, at);
  const bool touched = on && gui.IsHovered(id);
  if (touched) gui.Box(at.Grown(-2), {.fill = ink::ChosenRow, .radius = 4});
  const Rect icon{at.Center().x - kIcon / 2, at.y + 5, kIcon, kIcon};
  {
    const auto faint = gui.Opacity(on ? 1.0f : 0.45f);
    skin_.Draw(gui, entry.Icon, icon, {.keepAspect = true});
  }
  DrawText(gui, {at.x + 2, icon.Bottom() + 2, at.width - 4, at.Bottom() - icon.Bottom() - 3},
           skin_.TextOr(entry.Key, entry.Label),
           {.Size = text_size::Count,
            .Ink = !on                 ? ink::Disabled
                   : entry.Highlighted ? ink::Saffron
                                       : ink::Linen,
            .At = engine::Align::UpperCenter,
            .Wrap = true});
  if (entry.IsNew && entry.IsNew()) DrawNewMark(gui, icon);
  if (!badge.empty()) {
    const TextLook look{.Size = text_size::Count,
                        .Ink = ink::OnButton,
                        .At = engine::Align::MiddleCenter,
                        .Bold = true};
    const float width = std::max(18.0f, gui.MeasureText(badge, StyleOf(look)).x + 8);
    const Rect mark{icon.Right() - width / 2 - 4, icon.y - 3, width, 18};
    gui.Box(mark, {.fill = ColorOf(Dye::Madder), .line = ink::Linen, .lineWidth = 1, .radius = 9});
    DrawText(gui, mark, badge, look);
  }
  return tapped;
}

Rect MainMenuWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!Open) return {};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const engine::Vec2 size = screen.Size / unit;
  // Beside it: closes, and presses nothing else.
  if (gui.Hears("outside", {0, 0, size.x, size.y})) {
    if (gui.Event().kind == engine::GuiEventKind::Press) Open = false;
    gui.Use();
    return {};
  }
  const Rect burger = Anchor();
  const std::size_t rows = (shown_.size() + kColumns - 1) / kColumns;
  const float all = kCellHeight * static_cast<float>(rows);
  const float top = std::max(8.0f, burger.Bottom() / unit + 6);
  const float above = kTitleHeight + kHead + 4;
  const float room = screen.Safe.Bottom() / unit - top - 10;
  const float height = std::min(above + all + kMargin, room);
  const float right = std::min(burger.Right(), screen.Safe.Right()) / unit;
  const Rect at{std::max(screen.Safe.x / unit + 4, right - kWidth), top, kWidth, height};

  const net::OwnCharacterState* own = Own();
  const ShortText title =
      own ? ShortText("{}  ·  {} {}", own->Name, skin_.Word("Lv"), own->Level) : ShortText("");
  if (DrawWindow(gui, skin_, "close", at, {.Title = title, .Strip = Dye::Walnut, .Cross = true}))
    Open = false;
  DrawHead(gui, {at.x + 16, at.y + kTitleHeight + 2, at.width - 32, kHead});

  const Rect list{at.x + kMargin, at.y + above, at.width - 2 * kMargin,
                  at.height - above - kMargin};
  const MenuEntry* pressed = nullptr;
  {
    const auto inside = gui.Scroll("entries", list, scrolled_, {list.width, all});
    const float width = (list.width - 8) / kColumns;
    for (std::size_t i = 0; i < shown_.size(); ++i) {
      const MenuEntry& entry = Entries[shown_[i].Index];
      const Rect cell{width * static_cast<float>(i % kColumns),
                      kCellHeight * static_cast<float>(i / kColumns), width, kCellHeight};
      if (DrawEntry(gui, {"entry", shown_[i].Index}, cell, entry, shown_[i].Badge))
        pressed = &entry;
    }
  }
  if (pressed) Press(pressed->Label);
  return Open ? gui.ToScreen(at) : Rect{};
}

}  // namespace hud
