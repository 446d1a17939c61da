/*
 * Draws the region button and, while Shown is set, the list over the whole screen. The regions,
 * their pings and the choice belong to GatewayRegions; this window keeps just the open state and
 * the scroll position. A press on the button opens the list and asks for pings, MarkOf turns what
 * is known so far into a text and a colour, and a press on a row hands its index back.
 */
#include "login/connection/region_window.h"

#include <algorithm>

#include "engine/input/keys.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "login/connection/gateway_regions.h"

namespace login {
namespace {

using engine::Rect;

// MostRows is a float because it is compared with the count in float: the list grows to 7 x 52 =
// 364 and scrolls beyond that.
constexpr float Width = 440, Row = 52, MostRows = 7, Margin = 16;

}  // namespace

struct RegionWindow::Mark {
  std::string Text;
  engine::Color Ink;
};

// The order of the tests matters: the pings may still be empty, so they are indexed after that
// test, and a busy region says so whatever its ping. Once there are pings, one is needed for each
// region.
RegionWindow::Mark RegionWindow::MarkOf(int index) const {
  if (regions_.IsBusy(index))
    return {std::string(skin_.TextOr("TVM_REGION_BUSY", "Busy")), hud::ink::Saffron};
  if (regions_.Pings().empty()) return {"...", hud::ink::Hint};
  const Ping ping = regions_.Pings()[static_cast<std::size_t>(index)];
  if (!ping) return {std::string(skin_.TextOr("TVM_REGION_CLOSED", "Closed")), hud::ink::Disabled};
  // In the order of PingClass: 150 ms is class 1 and takes the middle colour.
  constexpr engine::Color inks[] = {hud::ink::Good, hud::ink::Rare, hud::ink::Bad};
  return {std::to_string(*ping) + " ms", inks[PingClass(*ping)]};
}

void RegionWindow::Draw(engine::Gui& gui, const StartArea& area) {
  if (regions_.Regions().size() < 2) return;
  const int chosen = regions_.RegionIndex();
  std::string text(skin_.TextOr("TVM_REGION", "Region"));
  if (chosen >= 0) text += ": " + regions_.Regions()[static_cast<std::size_t>(chosen)].Name;
  // About a quarter of the safe width, up to 230: a width of 800 gives 192, one of 1000 stops at
  // 230.
  const float width = std::min(230.0f, area.Safe.width * 0.24f);
  if (hud::DrawButton(gui, skin_, "region",
                      {area.Safe.Right() - width - 20, area.Safe.y + 4, width, 36}, text,
                      {.TextSize = 15})) {
    Shown = true;
    regions_.PingRegions(false);
  }
  if (Shown) DrawList(gui, area);
}

void RegionWindow::DrawList(engine::Gui& gui, const StartArea& area) {
  const Rect all{0, 0, area.Size.x, area.Size.y};
  gui.Block(all);
  gui.Fill(all, hud::ink::Sunk.WithAlpha(0.55f));
  const auto count = static_cast<float>(regions_.Regions().size());
  const float rows = Row * std::min(count, MostRows);
  const float height = hud::TitleHeight + rows + 2 * Margin;
  const Rect window{area.Safe.Center().x - Width / 2, area.Safe.Center().y - height / 2, Width,
                    height};
  if (hud::DrawWindow(gui, skin_, "regions", window,
                      {.Title = skin_.TextOr("TVM_REGION", "Region"), .Cross = true}))
    Shown = false;

  const Rect list{window.x + Margin, window.y + hud::TitleHeight + Margin / 2 + 4,
                  Width - 2 * Margin, rows};
  {
    // Rows are placed from 0 inside the scrolled content, not on the screen. Ten regions make it
    // 520 high behind a list of 364. The block ends the view before the keys are handled.
    const auto view = gui.Scroll("region list", list, scroll_, {list.width, Row * count});
    for (int i = 0; i < static_cast<int>(count); ++i) {
      const Rect row{0, Row * static_cast<float>(i), list.width, Row};
      // The index is part of the name, as the rows would otherwise share one.
      if (gui.HitButton({"region row", static_cast<std::size_t>(i)}, row)) {
        Shown = false;
        regions_.SelectRegion(i, true);
      }
      // Asked after the press was handled, so a new choice can show in this same pass. The rest of
      // the list is still drawn, though Shown is already off.
      const bool chosen = i == regions_.RegionIndex();
      if (chosen) {
        gui.Fill(row, hud::ink::ChosenRow);
        gui.Fill({0, row.y, 3, Row}, hud::ink::Saffron);
      }
      gui.Fill({0, row.Bottom() - 1, row.width, 1}, hud::ink::Line);
      const Mark mark = MarkOf(i);
      hud::DrawText(gui, {16, row.y, row.width - 140, Row},
                    regions_.Regions()[static_cast<std::size_t>(i)].Name,
                    {.Size = hud::text_size::Title,
                     .Ink = chosen ? hud::ink::Saffron : hud::ink::Linen,
                     .Bold = true});
      hud::DrawText(gui, {row.width - 120, row.y, 104, Row}, mark.Text,
                    {.Ink = mark.Ink, .At = engine::Align::MiddleRight});
    }
  }
  // While the list is open it uses up every key press, not just Escape, so that none is left for
  // what is drawn after it.
  if (gui.Event().Kind != engine::GuiEventKind::KeyDown) return;
  if (gui.Event().Key == engine::Key::Escape) Shown = false;
  gui.Use();
}

}  // namespace login
