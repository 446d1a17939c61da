/*
 * Draws the dark touch discs and what lies over an icon while its action waits or gets ready.
 * Nothing is kept between calls: the caller passes the time left or the progress in each pass.
 */
#include "hud/kit/touch_button.h"

#include <algorithm>
#include <cmath>

#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Color;
using engine::Rect;

void DrawTouchDisc(engine::Gui& gui, Rect at, bool lit) {
  if (!gui.Repainting()) return;
  gui.Box(at, {.Fill = Color::Rgb(0x1B140F).WithAlpha(0.72f),
               .Line = lit ? ink::Saffron : Color::Rgb(0xEADBB8).WithAlpha(0.8f),
               .LineWidth = lit ? 2.4f : 1.5f,
               .Radius = at.width / 2});
}

void DrawTouchLetter(engine::Gui& gui, Rect at, std::string_view letter, bool lit) {
  DrawTouchDisc(gui, at, lit);
  DrawText(gui, at, letter,
           {.Size = at.height * 0.48f,
            .Ink = lit ? ink::Saffron : ink::Linen,
            .At = engine::Align::MiddleCenter,
            .Bold = true});
}

void DrawWait(engine::Gui& gui, Rect at, double left, double total, bool round) {
  if (!gui.Repainting() || left <= 0) return;
  // The floor of 0.001 keeps a total of zero from dividing. 3 of 12 seconds give 0.25, so a 40
  // high icon is dark in its upper 10.
  const auto share = static_cast<float>(std::min(1.0, left / std::max(total, 0.001)));
  {
    // The clip cuts the box instead of making it lower, so its round corners keep their shape. It
    // ends before the number is drawn, which needs the whole icon.
    const auto waiting = gui.Clip({at.x, at.y, at.width, std::ceil(at.height * share)});
    gui.Box(at.Grown(-1), {.Fill = ink::Sunk.WithAlpha(0.72f), .Radius = round ? at.width / 2 : 3});
  }
  // Tenths only where they help to decide.
  constexpr double Soon = 2;
  const TextLook look{.Size = at.height * 0.36f,
                      .At = engine::Align::MiddleCenter,
                      .Bold = true,
                      .Effect = engine::GuiStyle::TextEffect::Outline};
  // Whole seconds round up, so 2.1 shows as 3 and a wait never reads 0.
  if (left < Soon)
    DrawText(gui, at, ShortText("{:.1f}", left), look);
  else
    DrawText(gui, at, ShortText("{}", static_cast<int>(std::ceil(left))), look);
}

void DrawReadyFlash(engine::Gui& gui, Rect at, float progress, bool round) {
  if (!gui.Repainting() || progress < 0 || progress >= 1) return;
  // Halfway the ring is 3.5 units outside the icon and half faded.
  gui.Box(at.Grown(2 + 3 * progress), {.Line = ink::Linen.WithAlpha(1 - progress),
                                       .LineWidth = 3,
                                       .Radius = round ? at.width / 2 + 5 : 6});
}

}  // namespace hud
