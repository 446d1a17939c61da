/*
 * Draws a frame, title and cross around a body that the deriving class supplies, and keeps the
 * window in its place. Draw has the rows refreshed first, then moves to the window's corner and
 * draws the frame, the body and last the form's open list. Places are reckoned in window units;
 * what comes in pixels is divided by the unit. Stands holds how far the player has dragged the
 * window: DragByTitle adds to it, and Corner clamps it at the next drawing.
 */
#include "hud/registry/framed_window.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/window_frame.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

// The row is read without a test, so a name that has none must not come here.
FramedWindow::FramedWindow(std::string_view name, HudKit& kit)
    : HudWindow(name, kit), row_(*FindWindowRow(name)), form_(skin_) {}

void FramedWindow::Members(MemberTable& table) {
  HudWindow::Members(table);
  table.Add("Page", Page);
}

std::string_view FramedWindow::Title() const {
  return skin_.TextOr(row_.TitleKey, skin_.Word(row_.TitleOr));
}

Vec2 FramedWindow::UsualCorner(const HudScreen& screen, Vec2 size) const {
  constexpr float LeftRoom = 60, RightOfBag = 456, InBagsPlace = 8;
  const float unit = screen.WindowUnit();
  const Vec2 corner = Vec2(screen.Safe.x, screen.Safe.y) / unit;
  const Vec2 room = Vec2(screen.Safe.width, screen.Safe.height) / unit;
  const float top = corner.y + (room.y - size.y) / 2;
  if (row_.Place == WindowPlace::Left)
    return {corner.x + (Stands.Aside ? RightOfBag : LeftRoom), top};
  if (row_.Place == WindowPlace::Right)
    return {corner.x + (Stands.Aside ? InBagsPlace : RightOfBag), top};
  // Centred: in a room 1000 wide a window of 400 begins 300 from its left edge.
  return {corner.x + (room.x - size.x) / 2, top};
}

// The title always stays on the screen.
Vec2 FramedWindow::Corner(const HudScreen& screen, Vec2 size) {
  const Vec2 usual = UsualCorner(screen, size);
  const Vec2 room = screen.Size / screen.WindowUnit() - Vec2(size.x, TitleHeight);
  // The inner max keeps the upper bound from falling below 0 where the window is wider than the
  // screen.
  const Vec2 corner = glm::clamp(usual + Stands.MovedBy, Vec2(0), glm::max(room, Vec2(0)));
  // Only the way really gone is kept: from 60, a drag by -100 stops at 0 and is stored as -60, so
  // dragging back moves the window at once.
  if (Stands.MovedBy != Vec2(0)) Stands.MovedBy = corner - usual;
  return corner;
}

void FramedWindow::DragByTitle(engine::Gui& gui, const HudScreen& screen, float width) {
  if (row_.Place == WindowPlace::Box || row_.Place == WindowPlace::Full) return;
  // The strip ends before the cross, which keeps its own touches.
  if (!gui.Hears("title", {0, 0, width - CrossRoom, TitleHeight})) return;
  if (gui.Event().Kind == engine::GuiEventKind::Drag)
    Stands.MovedBy += gui.Event().Delta / screen.WindowUnit();
  gui.Use();
}

void FramedWindow::Refresh() {
  const std::uint32_t generation = skin_.Data().Generation();
  if (std::exchange(generation_, generation) != generation) changed_ = true;
  // The flag falls before the call, so a Changed() from within AskRows holds for the next drawing.
  if (std::exchange(changed_, false)) AskRows();
}

// The phone's keyboard leaves free what is typed into, even where the window is higher than what is
// left of the screen. By what the last repaint has shown.
float FramedWindow::LiftOver(const engine::Gui& gui, float unit) {
  constexpr float Below = 8;
  // Between repaints the lift stays, so that events meet the window where it was painted.
  if (!gui.Repainting()) return lift_;
  const Rect field = kit_.TypedField;
  const bool types = kit_.KeyboardHeight > 0 && field.width > 0 && DrawnAt.Contains(field.Center());
  const float free = gui.ScreenSize().y - kit_.KeyboardHeight - Below * unit;
  // The field was seen already lifted, so the lift is added back. With 592 free, a field ending at
  // 700 gives 108; next time it ends at 592, and 592 + 108 - 592 is 108 again. Without that the
  // window would jump up and down.
  return lift_ = types ? std::max(0.0f, field.Bottom() + lift_ - free) : 0;
}

Rect FramedWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  constexpr float Rise = 8;
  const float shown = Stands.Shown.At(gui.RealTime());
  if (!Open) changed_ = true;
  // While it fades out, a closed window takes part in repaints only and so hears no touch.
  if (!Open && (shown <= 0 || !gui.Repainting())) return {};
  if (Open) Refresh();
  const Vec2 size = Size();
  const auto units = gui.Scale(screen.WindowUnit());
  const float lift = LiftOver(gui, screen.WindowUnit()) / screen.WindowUnit();
  // Half faded in, the window stands 4 units below its place.
  const auto corner = gui.Move(Corner(screen, size) + Vec2(0, Rise * (1 - shown) - lift));
  const auto faint = gui.Opacity(shown);
  const Rect all{0, 0, size.x, size.y};
  const WindowLook look{.Title = Title(), .Strip = row_.Strip, .Cross = true};
  if (DrawWindow(gui, skin_, "close", all, look)) Close();
  DragByTitle(gui, screen, size.x);
  // Taken after the frame: whatever the body draws raises the count, and that tells contents from
  // an empty frame.
  const std::uint32_t frameOnly = gui.DrawnSoFar();
  if (kit_.Tooltip) kit_.Tooltip->KeepOff(Stands.At);
  DrawBody(gui, size);
  if (kit_.Tooltip) kit_.Tooltip->KeepOff({});
  if (gui.Repainting()) HasContents = gui.DrawnSoFar() > frameOnly;
  form_.DrawOpen(gui);
  return Open ? gui.ToScreen(all) : Rect{};
}

}  // namespace hud
