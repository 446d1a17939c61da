/*
 * Keeps a list of info lines and draws it in a sunk, scrolling box, or a hint in the middle while
 * there are no lines.
 */
#include "hud/windows/market/goods_card.h"

#include <utility>

#include "hud/kit/texts.h"

namespace hud {

void GoodsCard::Show(std::vector<InfoLine> lines) {
  lines_ = std::move(lines);
  scrolled_ = {0, 0};
}

void GoodsCard::Draw(engine::Gui& gui, engine::Rect at, std::string_view otherwise) {
  constexpr float Pad = 10, Bar = 10;
  gui.Box(at, {.Fill = ink::Sunk, .Line = ink::Line, .LineWidth = 1, .Radius = 3});
  const engine::Rect in = at.Grown(-Pad);
  if (lines_.empty())
    return DrawText(gui, in, otherwise,
                    {.Size = text_size::Note,
                     .Ink = ink::Hint,
                     .At = engine::Align::MiddleCenter,
                     .Wrap = true});
  // Measured at full width first. Lines that are too tall give up room for the scroll bar, and
  // being narrower they may wrap more, so the height is measured again.
  const float all = HeightOf(gui, lines_, in.width),
              width = all > in.height ? in.width - Bar : in.width;
  const float height = HeightOf(gui, lines_, width);
  const auto inside = gui.Scroll("card", in, scrolled_, {in.width, height});
  if (gui.Repainting()) DrawInfoLines(gui, {0, 0, width, height}, lines_);
}

}  // namespace hud
