/*
 * Gives the title for what happens to the gold, and draws a coin with the word for gold and the
 * limit beside it.
 */
#include "hud/windows/amount/gold_amount_box.h"

#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {

std::string_view GoldAmountBox::Title(const SkinPainter& skin) const {
  switch (Is) {
    case Mode::Drop:
      return skin.Word("Drop gold");
    case Mode::Deposit:
      return skin.Word("Deposit gold");
    case Mode::Take:
      return skin.Word("Take gold");
    case Mode::Offer:
      return skin.Word("Offer gold");
  }
  // Reached only by a value outside the four modes, which gets an empty title.
  return {};
}

void GoldAmountBox::Draw(engine::Gui& gui, const SkinPainter& skin, engine::Rect at,
                         std::int64_t limit) const {
  skin.Draw(gui, "icon/item/coin", {at.x, at.y, at.height, at.height});
  // The coin is a square as high as the box: at height 40 the texts start 50 to the right, in two
  // lines of 20.
  const engine::Rect right{at.x + at.height + 10, at.y, at.width - at.height - 10, at.height / 2};
  DrawText(gui, right, skin.TextOr("UIIT_STT_GOLD", "Gold"), {.Ink = ink::Rare, .Bold = true});

  DrawText(gui, {right.x, right.Bottom(), right.width, right.height}, GroupedNumber(limit),
           {.Size = text_size::Note, .Ink = ink::Second});
}

}  // namespace hud
