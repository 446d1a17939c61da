/*
 * Opens a short menu of actions next to the point where another player was tapped. `Show` stores
 * whom it concerns and where; `Draw` keeps the menu within the safe area, draws the rows and
 * carries out the pressed one with the stored id.
 */
#include "hud/windows/player_menu/player_menu_panel.h"

#include <algorithm>
#include <array>
#include <utility>

#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;

void PlayerMenuPanel::Show(std::uint32_t id, std::string name, engine::Vec2 point) {
  id_ = id;
  name_ = std::move(name);
  point_ = point;
  Open = true;
}

Rect PlayerMenuPanel::Draw(engine::Gui& gui, const HudScreen& screen) {
  constexpr float Width = 200, RowHeight = 48, Edge = 8;
  if (!Open) return {};
  struct Row {
    std::string_view Key, Word;
    const engine::Callback<void(std::uint32_t)>& Act;
    bool May = true;
  };
  // Rows refer to the callbacks rather than copying them, so the check further down sees whether
  // somebody has taken them over. An empty key means that the word is looked up by itself.
  const std::array rows{Row{"UIIT_STT_GET_WHISPER", "Whisper", Whisper},
                        Row{"UIIT_CTL_EXCHANGE_TT", "Exchange", AskExchange},
                        Row{"UIIT_CTL_FRIENDADD", "Add friend", AskFriend},
                        Row{"UIIT_STT_INVITE_PARTY", "Invite to party", InviteToParty},
                        Row{"", "Invite to guild", InviteToGuild, MayInviteToGuild()},
                        Row{"UIIT_CTL_AUTOTRACE_TT", "Follow", Trace}};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  // From here on everything is in window units, so the screen's size, its safe area and the tapped
  // point are each divided by `unit`.
  const engine::Vec2 size = screen.Size / unit;
  if (gui.Hears("outside", {0, 0, size.x, size.y})) {
    if (gui.Event().Kind == engine::GuiEventKind::Press) Open = false;
    // Other events heard out there are used up too, not just the press that closes the menu.
    gui.Use();
    return {};
  }
  const float height = TitleHeight + 8 + RowHeight * static_cast<float>(rows.size());
  const Rect safe{screen.Safe.x / unit, screen.Safe.y / unit, screen.Safe.width / unit,
                  screen.Safe.height / unit};
  // `least` wins if the room is too small for both limits, a case in which `std::clamp` would be
  // undefined. With a safe area from 0 to 800, a tap at 700 puts the left edge at 800 - 200 - 8 =
  // 592.
  const auto within = [](float wanted, float least, float most) {
    return std::max(least, std::min(wanted, most));
  };
  const Rect at{within(point_.x / unit, safe.x + Edge, safe.Right() - Width - Edge),
                within(point_.y / unit, safe.y + Edge, safe.Bottom() - height - Edge), Width,
                height};
  DrawWindow(gui, skin_, "close", at, {.Title = name_, .Strip = Dye::Indigo});
  const Row* pressed = nullptr;
  for (std::size_t i = 0; i < rows.size(); ++i) {
    const Rect row{at.x + 4, at.y + TitleHeight + 4 + RowHeight * static_cast<float>(i), Width - 8,
                   RowHeight};
    const bool on = static_cast<bool>(rows[i].Act) && rows[i].May;
    const auto enabled = gui.Enabled(on);
    if (gui.HitButton({"row", i}, row)) pressed = &rows[i];
    if (on && gui.IsHovered({"row", i})) gui.Fill(row, ink::ChosenRow);
    if (i > 0) gui.Fill({row.x, row.y, row.width, 1}, ink::Line);
    DrawText(
        gui, {row.x + 12, row.y, row.width - 20, row.height},
        rows[i].Key.empty() ? skin_.Word(rows[i].Word) : skin_.TextOr(rows[i].Key, rows[i].Word),
        {.Ink = on ? ink::Linen : ink::Disabled, .LeastSize = text_size::Count});
  }
  if (pressed) {
    // Closes before acting, so that an action which shows the menu again isn't undone afterwards.
    Open = false;
    pressed->Act(id_);
  }
  return Open ? gui.ToScreen(at) : Rect{};
}

void PlayerMenuPanel::Sample(std::string_view text) {
  Show(0, text.empty() ? "Isolde" : std::string(text), {600, 200});
}

}  // namespace hud
