#include "hud/registry/framed_window.h"

#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

FramedWindow::FramedWindow(std::string_view name, const SkinPainter& skin)
    : HudWindow(name), skin_(skin), row_(*FindWindowRow(name)) {}

void FramedWindow::Members(MemberTable& table) {
  HudWindow::Members(table);
  table.Add("Page", Page);
}

std::string_view FramedWindow::Title() const {
  return skin_.TextOr(row_.TitleKey, row_.TitleOr);
}

Vec2 FramedWindow::CornerOf(const HudScreen& screen, Vec2 size) const {
  constexpr float LeftRoom = 60, RightOfBag = 456;
  const float unit = screen.WindowUnit();
  const Vec2 corner = Vec2(screen.Safe.x, screen.Safe.y) / unit;
  const Vec2 room = Vec2(screen.Safe.width, screen.Safe.height) / unit;
  const float top = corner.y + (room.y - size.y) / 2;
  if (row_.Place == WindowPlace::Left) return {corner.x + LeftRoom, top};
  if (row_.Place == WindowPlace::Right) return {corner.x + RightOfBag, top};
  return {corner.x + (room.x - size.x) / 2, top};
}

Rect FramedWindow::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!Open) return {};
  const Vec2 size = Size();
  const auto units = gui.Scale(screen.WindowUnit());
  const auto corner = gui.Move(CornerOf(screen, size));
  const Rect all{0, 0, size.x, size.y};
  const WindowLook look{.Title = Title(), .Strip = row_.Strip, .Cross = true};
  if (DrawWindow(gui, skin_, "close", all, look)) Close();
  DrawBody(gui, size);
  return gui.ToScreen(all);
}

}  // namespace hud
