/*
 * Lists the account's premium tickets in a box in the middle of the screen and closes itself when
 * there are none. `Draw` asks for the tickets in each pass and sizes the box by their number;
 * `DrawTicket` lays out one row and reports a pressed switch. No ticket is changed here.
 */
#include "hud/windows/premium/buff_tip_box.h"

#include "hud/kit/check_box.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr float Width = 404, Top = 40, RowHeight = 66, Margin = 14;

}  // namespace

Rect BuffTipBox::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!Open) return {};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const Vec2 room = screen.Size / unit;
  if (gui.Hears("outside", {0, 0, room.x, room.y})) {
    if (gui.Event().Kind == engine::GuiEventKind::Press) Close();
    gui.Use();
    return {};
  }
  const std::vector<PremiumTicket> tickets = Tickets();
  if (tickets.empty()) {
    Close();
    return {};
  }
  // Grows with the list: two tickets make 40 + 2 * 66 + 14 = 186.
  const Rect all{0, 0, Width, Top + RowHeight * static_cast<float>(tickets.size()) + Margin};
  // Rounded, since halving an odd remainder would put the corner between two whole units.
  const auto corner = gui.Move(glm::round((room - Vec2(all.width, all.height)) / 2.0f));
  if (DrawWindow(gui, skin_, "close", all,
                 {.Title = skin_.Word("Premium"), .Strip = Dye::Moss, .Cross = true}))
    Close();
  float top = Top;
  for (const PremiumTicket& ticket : tickets) {
    DrawTicket(gui, {Margin, top, Width - 2 * Margin, RowHeight}, ticket);
    top += RowHeight;
  }
  // The cross may have closed it in this very pass, and then it takes up no area any more.
  return Open ? gui.ToScreen(all) : Rect{};
}

void BuffTipBox::DrawTicket(engine::Gui& gui, Rect at, const PremiumTicket& ticket) {
  constexpr float Switch = 104;
  DrawSlot(gui, skin_, {at.x, at.y + (at.height - SlotSide) / 2, SlotSide, SlotSide},
           {.RefId = ticket.RefId});
  const float left = at.x + SlotSide + 10;
  // A ticket without a daily limit has no switch: its two lines sit lower in the row and get the
  // full width.
  const bool rests = ticket.TodayLeft >= 0;
  const float width = at.Right() - left - (rests ? Switch + 6 : 0);
  DrawText(gui, {left, at.y + (rests ? 4.0f : 12.0f), width, 22}, ticket.Name,
           {.Ink = ink::Rare, .Bold = true, .LeastSize = text_size::Count});
  // `Until` is a point in time and needs the clock taken off; `TodayLeft` already is a number of
  // seconds.
  DrawText(gui, {left, at.y + (rests ? 25.0f : 34.0f), width, 18},
           CountdownText(ticket.Until - gui.RealTime()), {.Size = text_size::Note});
  if (!rests) return;
  const ShortText today = CountdownText(ticket.TodayLeft);
  DrawText(gui, {left, at.y + 43, width, 18},
           ShortText("{}: {}", skin_.Word("Today"), std::string_view(today)),
           {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = 10});
  const bool on =
      DrawCheckBox(gui, {"works", ticket.Category}, {at.Right() - Switch, at.y + 10, Switch, 46},
                   ticket.Works, ticket.Works ? skin_.Word("Works") : skin_.Word("Rests"));
  // The box answers the state wanted after this pass. It differs from the ticket's just when it
  // was pressed, so one press reports once.
  if (on != ticket.Works) TogglePremiumBuff(ticket);
}

}  // namespace hud
