/*
 * Divides a row into equal cells, one for each word, and writes the index of the cell that is hit
 * to `chosen`. Every cell hears its hit and then paints itself in the same pass; without words
 * nothing is drawn and nothing changes.
 */
#include "hud/kit/choice_row.h"

#include <algorithm>

#include "hud/kit/texts.h"

namespace hud {

using engine::Color;
using engine::Rect;

// The finger has the whole height, though the field may be lower.
bool DrawChoice(engine::Gui& gui, engine::GuiId id, Rect at,
                std::span<const std::string_view> choices, int& chosen) {
  constexpr float Highest = 36;
  if (choices.empty()) return false;
  const auto names = gui.Names(id);
  // A row 48 high gets a field of 36 that begins 6 below its top; a row of 30 is filled by it.
  const float high = std::min(Highest, at.height);
  const Rect field{at.x, at.Center().y - high / 2, at.width, high};
  gui.Box(field, {.Fill = Color::Rgb(0x070504),
                  .FillBelow = Color::Rgb(0x120D0A),
                  .Gradient = true,
                  .Line = Color::Rgb(0x3A2C20),
                  .LineWidth = 1,
                  .Radius = 4});
  const float width = at.width / static_cast<float>(choices.size());
  const int before = chosen;
  for (std::size_t i = 0; i < choices.size(); ++i) {
    const float left = at.x + width * static_cast<float>(i);
    if (gui.HitButton({"choice", i}, {left, at.y, width, at.height})) chosen = static_cast<int>(i);
    // An index outside the words, such as -1, marks no cell.
    const bool isChosen = chosen == static_cast<int>(i);
    const Rect cell = Rect{left, field.y, width, field.height}.Grown(-2);
    if (isChosen) {
      gui.Box(cell, {.Fill = ink::ChosenRow, .Radius = 3});
      gui.Box({cell.x + cell.width * 0.16f, cell.Bottom() - 3.4f, cell.width * 0.68f, 2.4f},
              {.Fill = ink::Saffron, .Radius = 1.2f});
    }
    DrawText(gui, cell.Grown(-3), choices[i],
             {.Size = text_size::Note,
              .Ink = isChosen                       ? ink::Saffron
                     : gui.IsHovered({"choice", i}) ? ink::Linen
                                                    : ink::Second,
              .At = engine::Align::MiddleCenter,
              .Bold = isChosen,
              .LeastSize = text_size::Count});
  }
  // A tap on the word that is already chosen answers false.
  return chosen != before;
}

}  // namespace hud
