/*
 * Draws the events as a scrolling list, each with its place, its time and, where one fits, a
 * button. The rows are those that AskRows last stored in events_; a tap is noted by id while they
 * are drawn and goes out through Join or Remind afterwards.
 */
#include "hud/windows/schedules/schedules_window.h"

#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

void SchedulesWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Margin = 12, Top = 42, RowHeight = 58, Time = 110, Button = 116, High = 38;
  const Rect body{Margin, Top, size.x - 2 * Margin, size.y - Top - Margin};
  if (events_.empty())
    return DrawText(gui, body, skin_.Word("Nothing is planned."),
                    {.Ink = ink::Second, .At = engine::Align::MiddleCenter, .Wrap = true});
  // -1 means no tap, so an event's Id must be 0 or more.
  std::int32_t joined = -1, reminded = -1;
  {
    const float all = RowHeight * static_cast<float>(events_.size());
    const auto inside = gui.Scroll("events", body, scrolled_, {body.width, all});
    for (std::size_t i = 0; i < events_.size(); ++i) {
      const Event& event = events_[i];
      const Rect at{0, RowHeight * static_cast<float>(i), body.width, RowHeight};
      // Laid out from the right: in a body 600 wide the button starts at 468 and the time at 348,
      // and the words get 336.
      const Rect button{at.Right() - Button - 16, at.Center().y - High / 2, Button, High};
      const Rect time{button.x - Time - 10, at.y, Time, at.height};
      const float words = time.x - 12;
      // Negative once the time is past or when At is 0, so the countdown below stops at 0.
      const double left = event.At - gui.RealTime();
      gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, ink::Line);
      DrawText(gui, {at.x + 6, at.y + 7, words, 23}, event.Name,
               {.Ink = event.Running ? ink::Saffron : ink::Linen, .LeastSize = text_size::Note});
      DrawText(gui, {at.x + 6, at.y + 30, words, 20}, event.Where,
               {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count});
      const TextLook number{.Size = text_size::Note,
                            .Ink = event.Running ? ink::Good : ink::Second,
                            .At = engine::Align::MiddleRight};
      if (event.Running)
        DrawText(gui, time, skin_.Word("running"), number);
      else
        DrawText(gui, time, CountdownText(left > 0 ? left : 0), number);
      // A running event that takes nobody by a button gets none; one that hasn't begun can be
      // reminded of.
      if (event.Running && event.Takes) {
        if (DrawButton(gui, skin_, {"join", i}, button, skin_.Word("Join"), {.Main = row_.Strip}))
          joined = event.Id;
      } else if (!event.Running) {
        if (DrawButton(gui, skin_, {"remind", i}, button, skin_.Word("Remind me"),
                       {.TextSize = text_size::Note}))
          reminded = event.Id;
      }
    }
  }
  if (joined >= 0) Join(joined);
  if (reminded >= 0) Remind(reminded);
}

}  // namespace hud
