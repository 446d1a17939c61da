/*
 * Draws a round badge with a count on the corner of the "g_market" notice, and nothing while the
 * count is zero or the notice is hidden or has no width.
 */
#include "hud/windows/market/open_market_alarm.h"

#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {

engine::Rect OpenMarketAlarm::Draw(engine::Gui& gui, const HudScreen& screen) {
  constexpr float Side = 18;
  const engine::Rect notice = kit_.Layout.RectOf("g_market");
  const int count = Count();
  if (count == 0 || notice.width <= 0 || kit_.Layout.IsHidden("g_market")) return {};
  const float unit = screen.WindowUnit();
  // A fifth of the badge sticks out beyond the notice's right and top edges.
  const engine::Rect at{notice.Right() - Side * unit * 0.8f, notice.y - Side * unit * 0.2f,
                        Side * unit, Side * unit};
  if (!gui.Repainting()) return at;
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(unit);
  gui.Box({0, 0, Side, Side},
          {.Fill = ink::Bad, .Line = ink::Sunk, .LineWidth = 1, .Radius = Side / 2});
  DrawText(gui, {0, 0, Side, Side}, ShortText("{}", count),
           {.Size = text_size::Count,
            .Ink = ink::Sunk,
            .At = engine::Align::MiddleCenter,
            .Bold = true});
  return at;
}

void OpenMarketAlarm::Sample(std::string_view) {
  // Any count above zero takes the place of Waiting() until Close sets it back to zero.
  sample_ = 2;
}

void OpenMarketAlarm::Members(MemberTable& table) {
  table.Add("Sampled", sample_);
}

}  // namespace hud
