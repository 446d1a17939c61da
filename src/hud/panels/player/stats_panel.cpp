/*
 * Paints the character's numbers as a fixed table over a dark ground. The caller decides when to
 * paint; nothing here reads input or keeps state. Two pairs stand side by side at the top, and the
 * other rows follow below them, each pushing the next one down.
 */
#include "hud/panels/player/stats_panel.h"

#include "hud/kit/picture_sheet.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "net/records/world.h"

namespace hud {

using engine::Align;
using engine::Rect;

void DrawStatsPanel(engine::Gui& gui, const SkinPainter& skin, Rect at,
                    const net::CharacterStats& stats) {
  constexpr Rect Skin{401, 154, 135, 189};
  constexpr engine::Color Label = engine::Color::Rgb(0xEFDAA4);
  constexpr float Size = 11, Least = 9, FirstRow = 28, RowHeight = 20;
  const auto panel = gui.Move({at.x, at.y});
  // Drawn before the frame and 2 units smaller on each side, so that it doesn't show outside the
  // border.
  gui.Fill({2, 2, at.width - 4, at.height - 4}, {0.05f, 0.05f, 0.06f, 0.82f});
  FrameSheet.Draw(gui, skin, Skin, {0, 0, at.width, at.height});

  const auto label = [&](Rect place, std::string_view key) {
    DrawText(gui, place, skin.TextOr(key, ""), {.Size = Size, .Ink = Label, .LeastSize = Least});
  };
  const auto value = [&](Rect place, std::string_view text) {
    DrawText(gui, place, text,
             {.Size = Size, .At = Align::MiddleRight, .Bold = true, .LeastSize = Least});
  };
  label({10, 8, 20, 12}, "PARAM_STR");
  value({28, 8, 29, 12}, ShortText("{}", stats.Strength));
  label({73, 8, 25, 12}, "PARAM_INT");
  value({98, 8, 27, 12}, ShortText("{}", stats.Intelligence));

  float y = FirstRow;
  // Each call moves `y` on, so the order of the calls is the order on the panel. Eight rows start
  // at 28 and step by 20: the last begins at 168 and ends at 180, within the height of 189.
  const auto row = [&](std::string_view key, const ShortText& text) {
    label({10, y, 62, 12}, key);
    value({60, y, 65, 12}, text);
    y += RowHeight;
  };
  row("UIIT_STT_PHYSICAL_ATTACK",
      ShortText("{} ~ {}", stats.PhysicalAttackMin, stats.PhysicalAttackMax));
  row("UIIT_STT_PHYSICAL_DEFENCE", ShortText("{}", stats.PhysicalDefence));
  row("UIIT_STT_MAGICAL_ATTACK",
      ShortText("{} ~ {}", stats.MagicalAttackMin, stats.MagicalAttackMax));
  row("UIIT_STT_MAGICAL_DEFENCE", ShortText("{}", stats.MagicalDefence));
  row("UIIT_STT_PHYSICAL_BALANCE", ShortText("{} %", stats.PhysicalBalance));
  row("UIIT_STT_MAGICAL_BALANCE", ShortText("{} %", stats.MagicalBalance));
  row("UIIT_STT_HIT_RATIO", ShortText("{}", stats.HitRatio));
  row("UIIT_STT_PARRY_RATIO", ShortText("{}", stats.ParryRatio));
}

}  // namespace hud
