/*
 * Draws two arrows with the page number between them and steps the caller's page. The page is
 * first brought into range, then moved by the arrows and printed last, so a press shows in the
 * number at once.
 */
#include "hud/kit/page_turner.h"

#include <algorithm>

#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr float Arrow = 48;

}  // namespace

bool DrawPageTurner(engine::Gui& gui, engine::GuiId id, Rect at, int& page, int pages) {
  // At least one page, since `clamp` needs a lower bound that isn't above the upper one.
  pages = std::max(pages, 1);
  const int before = page;
  page = std::clamp(page, 1, pages);
  const auto names = gui.Names(id);
  const auto arrow = [&](const char* name, Rect place, int step) {
    const bool possible = page + step >= 1 && page + step <= pages;
    const auto enabled = gui.Enabled(possible);
    if (gui.HitButton(name, place)) page += step;
    const engine::Color color = !possible             ? ink::Line
                                : gui.IsHovered(name) ? ink::Saffron
                                                      : ink::Linen;
    DrawText(gui, place, step < 0 ? "◀" : "▶",
             {.Size = text_size::Title, .Ink = color, .At = engine::Align::MiddleCenter});
  };
  arrow("back", {at.x, at.y, Arrow, at.height}, -1);
  arrow("on", {at.Right() - Arrow, at.y, Arrow, at.height}, 1);
  DrawText(gui, {at.x + Arrow, at.y, at.width - 2 * Arrow, at.height},
           ShortText("{} / {}", page, pages),
           {.Size = text_size::List, .At = engine::Align::MiddleCenter, .Bold = true});
  // Also true when only the range moved the page: 9 of 7 becomes 7 without a press.
  return page != before;
}

}  // namespace hud
