/*
 * Shows a character's picture and turns drags and taps on it into the caller's `yaw`, which the
 * caller keeps between passes.
 */
#include "hud/kit/body_view.h"

#include <cmath>

#include "hud/kit/colors.h"

namespace hud {

using engine::GuiEventKind;

void BodyView::Draw(engine::Gui& gui, engine::Rect at,
                    const engine::Handle<engine::Texture>& picture, float& yaw) {
  constexpr float DegreesPerUnit = 1.1f, TapMoves = 12;
  constexpr double DoubleTap = 0.35;
  if (gui.Hears("body", at)) {
    const engine::GuiEvent event = gui.Event();
    // Converts drags to units, at any scale: 33 at factor 1.5 are 22 units, or 24.2 degrees.
    const float factor = std::max(gui.Matrix().Factor(), 0.01f);
    if (event.Kind == GuiEventKind::Press) moved_ = 0;
    if (event.Kind == GuiEventKind::Drag) {
      // Adds up the way both left and right, so a drag that returns to its start isn't taken for a
      // tap.
      moved_ += std::fabs(event.Delta.x) / factor;
      yaw -= event.Delta.x / factor * DegreesPerUnit;
    }
    if (event.Kind == GuiEventKind::Release && !event.Cancelled && moved_ < TapMoves) {
      // `tappedAt_` starts at -1, so a first tap at time 0 isn't yet a double one.
      if (gui.RealTime() - tappedAt_ < DoubleTap) yaw = 0;
      tappedAt_ = gui.RealTime();
    }
  }
  if (!gui.Repainting()) return;
  gui.Box(at, {.Fill = engine::Color::Rgb(0x2C3A40),
               .FillBelow = engine::Color::Rgb(0x14110E),
               .Gradient = true,
               .Line = ink::Line,
               .LineWidth = 1,
               .Radius = 5});
  gui.Draw(picture, at.Grown(-1), {.KeepAspect = true});
}

}  // namespace hud
