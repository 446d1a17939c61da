/*
 * Draws a gauge in layers: frame, filled part, a thin light along its top, and the text above them
 * all.
 */
#include "hud/kit/bars.h"

#include <algorithm>

#include "hud/kit/texts.h"

namespace hud {

using engine::Color;
using engine::Rect;

void DrawBar(engine::Gui& gui, Rect at, BarKind kind, float share, std::string_view text,
             float textSize) {
  // One pair of colours, upper and lower, for each `BarKind` and in its order; a new kind needs a
  // row here.
  constexpr Color Fills[][2] = {{Color::Rgb(0xE0674A), Color::Rgb(0x8C2614)},
                                {Color::Rgb(0x6C93E8), Color::Rgb(0x243C86)},
                                {Color::Rgb(0xB4DE78), Color::Rgb(0x4E7A26)},
                                {Color::Rgb(0xF6C76A), Color::Rgb(0xA8691E)}};
  if (!gui.Repainting()) return;
  const Color* fill = Fills[static_cast<std::size_t>(kind)];
  gui.Box(
      at,
      {.Fill = Color::Rgb(0x0A0706), .Line = Color::Rgb(0x2E2418), .LineWidth = 1, .Radius = 3});
  Rect inner = at.Grown(-1);
  // A share of 1.4 fills the bar and a negative one leaves it empty.
  inner.width *= std::clamp(share, 0.0f, 1.0f);
  if (inner.width > 0) {
    gui.Box(inner, {.Fill = fill[0], .FillBelow = fill[1], .Gradient = true, .Radius = 2.5f});
    gui.Fill({inner.x + 1, inner.y + 0.6f, std::max(0.0f, inner.width - 2), 0.9f},
             {1, 0.95f, 0.85f, 0.4f});
  }
  // Centred in the whole bar, so the text stays put as the share changes.
  DrawText(gui, at, text,
           {.Size = textSize,
            .At = engine::Align::MiddleCenter,
            .Bold = true,
            .Effect = engine::GuiStyle::TextEffect::Outline});
}

}  // namespace hud
