#include "hud/registry/framed_window.h"

#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

FramedWindow::FramedWindow(std::string_view name, const SkinPainter& skin)
    : HudWindow(name), skin_(skin), row_(*FindWindowRow(name)), form_(skin) {}

void FramedWindow::Members(MemberTable& table) {
  HudWindow::Members(table);
  table.Add("Page", Page);
}

std::string_view FramedWindow::Title() const {
  return skin_.TextOr(row_.TitleKey, skin_.Word(row_.TitleOr));
}

Vec2 FramedWindow::UsualCorner(const HudScreen& screen, Vec2 size) const {
  constexpr float LeftRoom = 60, RightOfBag = 456;
  const float unit = screen.WindowUnit();
  const Vec2 corner = Vec2(screen.Safe.x, screen.Safe.y) / unit;
  const Vec2 room = Vec2(screen.Safe.width, screen.Safe.height) / unit;
  const float top = corner.y + (room.y - size.y) / 2;
  if (row_.Place == WindowPlace::Left)
    return {corner.x + (Stands.Aside ? RightOfBag : LeftRoom), top};
  if (row_.Place == WindowPlace::Right) return {corner.x + RightOfBag, top};
  return {corner.x + (room.x - size.x) / 2, top};
}

// The title always stays on the screen.
Vec2 FramedWindow::Corner(const HudScreen& screen, Vec2 size) {
  const Vec2 usual = UsualCorner(screen, size);
  const Vec2 room = screen.Size / screen.WindowUnit() - Vec2(size.x, TitleHeight);
  const Vec2 corner = glm::clamp(usual + Stands.MovedBy, Vec2(0), glm::max(room, Vec2(0)));
  if (Stands.MovedBy != Vec2(0)) Stands.MovedBy = corner - usual;
  return corner;
}

void FramedWindow::DragByTitle(engine::Gui& gui, const HudScreen& screen, float width) {
  if (row_.Place == WindowPlace::Box || row_.Place == WindowPlace::Full) return;
  if (!gui.Hears("title", {0, 0, width - CrossRoom, TitleHeight})) return;
  if (gui.Event().Kind == engine::GuiEventKind::Drag)
    Stands.MovedBy += gui.Event().Delta / screen.WindowUnit();
  gui.Use();
}

Rect FramedWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  constexpr float Rise = 8;
  const float shown = Stands.Shown.At(gui.RealTime());
  if (!Open && (shown <= 0 || !gui.Repainting())) return {};
  const Vec2 size = Size();
  const auto units = gui.Scale(screen.WindowUnit());
  const auto corner = gui.Move(Corner(screen, size) + Vec2(0, Rise * (1 - shown)));
  const auto faint = gui.Opacity(shown);
  const Rect all{0, 0, size.x, size.y};
  const WindowLook look{.Title = Title(), .Strip = row_.Strip, .Cross = true};
  if (DrawWindow(gui, skin_, "close", all, look)) Close();
  DragByTitle(gui, screen, size.x);
  const std::uint32_t frameOnly = gui.DrawnSoFar();
  DrawBody(gui, size);
  if (gui.Repainting()) HasContents = gui.DrawnSoFar() > frameOnly;
  form_.DrawOpen(gui);
  return Open ? gui.ToScreen(all) : Rect{};
}

}  // namespace hud
