/*
 * Paints a box with or without its tick and, in DrawCheckBox, flips the value on a hit anywhere in
 * the row. `on` comes in by value, so the caller has to store the answer or the flip is lost.
 */
#include "hud/kit/check_box.h"

#include "hud/kit/texts.h"

namespace hud {

void DrawTickBox(engine::Gui& gui, engine::Rect box, bool on, bool lit) {
  if (!gui.Repainting()) return;
  gui.Box(box, {.Fill = engine::Color::Rgb(0x070504),
                .FillBelow = engine::Color::Rgb(0x120D0A),
                .Gradient = true,
                .Line = lit ? ink::Linen : ink::Edge,
                .LineWidth = 1.2f,
                .Radius = 4});
  if (!on) return;
  const auto point = [&](float x, float y) {
    return engine::Vec2{box.x + x * box.width, box.y + y * box.height};
  };
  const float width = box.width * 0.13f;
  gui.Line(point(0.22f, 0.52f), point(0.43f, 0.73f), width, ink::Saffron);
  // Starts at 0.40, a little before the first stroke's end at 0.43, so that the two overlap in the
  // corner.
  gui.Line(point(0.40f, 0.73f), point(0.79f, 0.27f), width, ink::Saffron);
}

bool DrawCheckBox(engine::Gui& gui, engine::GuiId id, engine::Rect at, bool on,
                  std::string_view text, float textSize) {
  if (gui.HitButton(id, at)) on = !on;
  if (!gui.Repainting()) return on;
  const float side = textSize * 1.35f;
  const engine::Rect box{at.x, at.Center().y - side / 2, side, side};
  DrawTickBox(gui, box, on, gui.IsHovered(id));
  const float left = box.Right() + textSize * 0.6f;
  DrawText(gui, {left, at.y, at.Right() - left, at.height}, text,
           {.Size = textSize, .Ink = ink::Second});
  return on;
}

}  // namespace hud
