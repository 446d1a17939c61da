/*
 * Paints a strip along the lower edge in layers, ground, filled part, nine ticks and the
 * percentage on top, from a value read anew out of the kit at each repaint.
 */
#include "hud/panels/underbar/experience_bar.h"

#include <algorithm>
#include <cmath>

#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

Rect ExperienceBar::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  const float wide = screen.Size.x, high = std::max(6.0f, std::round(12 * screen.TouchUnit()));
  const Rect bar{0, screen.Size.y - high, wide, high};
  if (!gui.Repainting()) return bar;
  gui.Fill(bar, {0, 0, 0, 0.7f});
  // Clamped for the picture only: 150 fills the whole bar and -5 none of it, while the text shows
  // the value as it is.
  const auto share = static_cast<float>(std::clamp(kit_.ExpPercent / 100, 0.0, 1.0));
  if (share > 0) {
    // The picture's lower part lies beyond the edge of the screen.
    constexpr float From = 0.375f;
    // Picture and rectangle are cut by the same share, so at 40 % the left 40 % shows, not the
    // whole picture squeezed.
    const auto picture = skin_.Picture("interface/underbar/ub_new_exp_bar");
    if (picture)
      gui.Draw(picture, {bar.x, bar.y + 1, wide * share, high - 2},
               {.Uv = {0, From, share, 1 - From}});
  }
  for (int tick = 1; tick < 10; ++tick)
    gui.Fill({std::round(static_cast<float>(tick) * wide / 10), bar.y, 2, high}, {0, 0, 0, 0.55f});
  DrawText(gui, bar, ShortText("{:.2f} %", kit_.ExpPercent),
           {.Size = std::max(8.0f, std::round(0.85f * high)),
            .At = engine::Align::MiddleCenter,
            .Bold = true,
            .Effect = engine::GuiStyle::TextEffect::Outline});
  return bar;
}

}  // namespace hud
