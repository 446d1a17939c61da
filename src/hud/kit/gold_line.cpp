/*
 * Paints a coin, the amount in grouped digits and the word for gold in one line from left to
 * right. The number is measured first, since the word starts 8 units behind it and gets all the
 * width that remains.
 */
#include "hud/kit/gold_line.h"

#include "hud/kit/short_text.h"
#include "hud/kit/skin_painter.h"
#include "hud/kit/texts.h"

namespace hud {

void DrawGold(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, std::uint64_t amount) {
  if (!gui.Repainting()) return;
  constexpr float Coin = 26, Gap = 8;
  skin.Draw(gui, "icon/item/coin", {at.x, at.Center().y - Coin / 2, Coin, Coin});
  const TextLook number{.Size = text_size::Title, .Ink = ink::Rare, .Bold = true};
  const ShortText gold = GroupedNumber(static_cast<std::int64_t>(amount));
  const float wide = gui.MeasureText(gold, StyleOf(number)).x;
  const float left = at.x + Coin + Gap, after = left + wide + Gap;
  DrawText(gui, {left, at.y, wide + 2, at.height}, gold, number);
  DrawText(gui, {after, at.y + 1, at.Right() - after, at.height},
           skin.TextOr("UIIT_STT_GOLD", "Gold"), {.Size = text_size::Note, .Ink = ink::Second});
}

}  // namespace hud
