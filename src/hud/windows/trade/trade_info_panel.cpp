/*
 * Lists the goods with the percentage that traders pay for each, in a scrolled column, and asks
 * for the price of the one tapped. The rows come from goods_, which AskRows() fills from the
 * callback; drawing only reads them.
 */
#include "hud/windows/trade/trade_info_panel.h"

#include "hud/kit/item_slot.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;

void TradeInfoPanel::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Row = 52, Price = 80, Bar = 12;
  const Rect body = DivideWindow(size).Contents;
  // A tap is only remembered here and acted on after the loop, so that the callback can't change
  // goods_ while it is being walked. 0 stands for no tap.
  std::uint32_t asked = 0;
  {
    const float high = Row * static_cast<float>(goods_.size());
    const auto inside = gui.Scroll("goods", body, scrolled_, {body.width, high});
    for (std::size_t i = 0; i < goods_.size(); ++i) {
      const Good& good = goods_[i];
      // The row ends 12 before the right edge and leaves that strip to the scroll bar.
      const Rect at{0, Row * static_cast<float>(i), body.width - Bar, Row};
      if (gui.HitButton({"good", good.RefId}, at)) asked = good.RefId;
      gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, ink::Line);
      DrawSlot(gui, skin_, {at.x, at.y + 4, SlotSide, SlotSide}, {.RefId = good.RefId});
      const float left = at.x + SlotSide + 12;
      DrawText(gui, {left, at.y, at.Right() - Price - left, Row}, good.Name, {.LeastSize = 13});
      DrawText(gui, {at.Right() - Price, at.y, Price, Row}, ShortText("{} %", good.Percent),
               {.Ink = good.Percent > 100   ? ink::Good
                       : good.Percent < 100 ? ink::Bad
                                            : ink::Linen,
                .At = engine::Align::MiddleRight,
                .Bold = true});
    }
  }
  if (asked != 0) AskPrice(asked);
}

}  // namespace hud
