/*
 * Shows the lines about a thing, and sometimes buttons, in a box beside its slot. There are two
 * ways in: Show() opens it at once with lines and buttons, while under a mouse Rests() is called
 * in each repaint and, when it returns true, Fill() brings the lines. Draw() first decides whether
 * the tip may stay, then places and draws it. Slot and window are kept in screen pixels, since the
 * callers draw in other units than the tip.
 */
#include "hud/windows/tooltip/tooltip_window.h"

#include <algorithm>
#include <cmath>

#include "hud/kit/buttons.h"
#include "hud/kit/object_name.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Color;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr float Width = 260, Padding = 14, Beside = 8, ButtonHeight = 40, ButtonGap = 8;

void DrawTipGround(engine::Gui& gui, const SkinPainter& skin, Rect at) {
  DrawShadow(gui, at);
  // A skin without this frame gets a plain line instead.
  if (!skin.DrawFrame(gui, "interface/ifcommon/frame_tooltip_", at))
    gui.Box(at, {.Line = Color::Rgb(0xC9A15A), .LineWidth = 1.4f, .Radius = 6});
  gui.Box(at.Grown(-1.5f), {.Fill = Color::Rgb(0x1C140E),
                            .FillBelow = Color::Rgb(0x0E0A07),
                            .Gradient = true,
                            .Radius = 5});
}

// Two buttons share a row and an odd one gets its own: 3 buttons make (3 + 1) / 2 = 2 rows, 96
// high with the gaps.
float ButtonRows(std::size_t buttons) {
  return static_cast<float>((buttons + 1) / 2) * (ButtonHeight + ButtonGap);
}

}  // namespace

void TooltipWindow::Show(const engine::Gui& gui, Rect slot, std::vector<InfoLine> lines,
                         std::vector<Button> buttons) {
  slot_ = gui.ToScreen(slot);
  // What KeepOff() has named holds for one tip. Taking it out here keeps a later slot that lies in
  // no window from avoiding an old one.
  beside_ = std::exchange(window_, {});
  lines_ = std::move(lines);
  buttons_ = std::move(buttons);
  underMouse_ = false;
  fresh_ = true;
  Open = !lines_.empty();
}

// Doesn't open anything itself: it notes the slot and that the mouse was there in this repaint,
// and Fill() opens the tip if there are lines. While still_ is set the mouse hasn't moved enough
// to be asking.
bool TooltipWindow::Rests(const engine::Gui& gui, Rect slot) {
  if (Open && !underMouse_) return false;  // that one stays
  if (still_) return false;
  rested_ = true;
  slot_ = gui.ToScreen(slot);
  beside_ = std::exchange(window_, {});
  underMouse_ = true;
  return true;
}

void TooltipWindow::Fill(std::vector<InfoLine> lines) {
  lines_ = std::move(lines);
  buttons_.clear();
  Open = !lines_.empty();
}

void TooltipWindow::Close() {
  Open = false;
  underMouse_ = false;
}

// Beside the window, else beside the slot; never over that.
Rect TooltipWindow::PlaceFor(Vec2 size, const HudScreen& screen) const {
  const float unit = screen.WindowUnit();
  const Rect safe{screen.Safe.x / unit, screen.Safe.y / unit, screen.Safe.width / unit,
                  screen.Safe.height / unit};
  const Rect slot{slot_.x / unit, slot_.y / unit, slot_.width / unit, slot_.height / unit};
  const float right = slot.Right() + Beside, left = slot.x - Beside - size.x;
  float x = right + size.x <= safe.Right() ? right : std::max(left, safe.x);
  // Right of the window is tried first, then left of it; if neither has room, the place beside the
  // slot stays. With a safe area from 0 to 1000 and a window from 400 to 900, the right would need
  // 908 + 260, which is too much, so the tip goes to 400 - 8 - 260 = 132.
  if (beside_.width > 0) {
    const float after = beside_.Right() / unit + Beside,
                before = beside_.x / unit - Beside - size.x;
    if (after + size.x <= safe.Right())
      x = after;
    else if (before >= safe.x)
      x = before;
  }
  // Never less than the upper bound of the place, as std::clamp needs its limits in order. A tip
  // too high for the screen thus starts at the top and runs out below.
  const float lowest = std::max(safe.y + 4, safe.Bottom() - size.y - 4);
  return {x, std::clamp(slot.y - 12, safe.y + 4, lowest), size.x, size.y};
}

void TooltipWindow::DrawButtons(engine::Gui& gui, Rect at) {
  const float wide = (at.width - ButtonGap) / 2;
  for (std::size_t i = 0; i < buttons_.size(); ++i) {
    // A last button without a neighbour takes the whole width.
    const bool alone = i + 1 == buttons_.size() && i % 2 == 0;
    const Rect place{at.x + static_cast<float>(i % 2) * (wide + ButtonGap),
                     at.y + static_cast<float>(i / 2) * (ButtonHeight + ButtonGap),
                     alone ? at.width : wide, ButtonHeight};
    ButtonLook look{.TextSize = 15};
    if (buttons_[i].Main) look.Main = Dye::Madder;
    if (!DrawButton(gui, skin_, {"act", i}, place, buttons_[i].Text, look)) continue;
    // The action is taken out before anything else, as it may call Show() and replace buttons_
    // while it runs. For the same reason the loop isn't continued after it.
    const auto act = std::move(buttons_[i].Act);
    Close();
    act();
    return;
  }
}

void TooltipWindow::WatchMouse(const engine::Gui& gui) {
  constexpr float Tremble = 4;  // pixels
  constexpr double Away = 1;    // seconds without a picture: the interface hasn't shown
  const engine::GuiEvent& event = gui.Event();
  // Each call renews drawnAt_, so a gap of a second or more means nothing was drawn meanwhile. The
  // very first call counts as such a gap too.
  const bool shows = gui.RealTime() - std::exchange(drawnAt_, gui.RealTime()) < Away;
  // What a control has taken comes here without its kind; only what moves has a way.
  const bool taken = event.Kind == engine::GuiEventKind::Used && event.Delta == Vec2(0) &&
                     event.Key == 0 && event.Character == 0;
  if (event.Kind == engine::GuiEventKind::Press || taken || !shows) still_ = event.Point;
  if (gui.Repainting() && still_ && glm::distance(event.Point, *still_) > Tremble) still_.reset();
}

Rect TooltipWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  WatchMouse(gui);
  // Rests() has to set rested_ anew between two repaints. Once it hasn't, the mouse has left the
  // slot and the tip goes.
  if (gui.Repainting() && underMouse_ && !std::exchange(rested_, false)) Close();
  // The press that has opened it is none outside.
  const bool pressed = gui.Event().Kind == engine::GuiEventKind::Press && !fresh_;
  if (gui.Repainting()) fresh_ = false;
  if (Open && pressed && !DrawnAt.Contains(gui.Event().Point)) Close();
  if (!Open || Hidden()) return {};
  const auto units = gui.Scale(screen.WindowUnit());
  const float inner = Width - 2 * Padding;
  const float text = HeightOf(gui, lines_, inner);
  // The last row needs no full gap below it; with the 4 above the buttons and the 4 taken off the
  // height, 12 remain under them.
  const float buttons = buttons_.empty() ? 0 : ButtonRows(buttons_.size()) - 2;
  const Rect at = PlaceFor({Width, std::ceil(text + buttons + 2 * Padding - 4)}, screen);
  // One with buttons lies also over the chat in which somebody types: it may link a thing there.
  const auto front = gui.Depth(buttons_.empty() ? -2 : -6);
  if (!underMouse_) gui.Block(at);
  DrawTipGround(gui, skin_, at);
  DrawInfoLines(gui, {at.x + Padding, at.y + Padding - 3, inner, text}, lines_);
  DrawButtons(gui, {at.x + Padding, at.y + Padding + text + 4, inner, buttons});
  return gui.ToScreen(at);
}

void TooltipWindow::Sample(std::string_view) {
  using enum InfoLine::Kind;
  constexpr std::uint32_t Sword = 71;
  const auto text = [this](std::string_view key) { return std::string(skin_.TextOr(key, key)); };
  lines_ = {
      {.Is = Name, .Text = NameOfObject(skin_, Sword), .Ink = ink::Rare},
      {.Is = Rule},
      {.Is = Pair, .Text = text("UIIT_STT_PHYSICAL_ATTACK"), .Value = "318–402", .Change = "+36"},
      {.Is = Pair,
       .Text = text("UIIT_STT_HIT_RATIO"),
       .Value = "88",
       .Change = "-9",
       .Better = false}};
  buttons_.clear();
  underMouse_ = false;
  Open = true;
}

}  // namespace hud
