/*
 * Draws one cell of a list's row by its kind and hands input to those that take it. Text, pictures
 * and bars just show something and answer false. A check writes its new state into the cell before
 * it answers true, so the caller can read it there.
 */
#include "hud/kit/list_cells.h"

#include <algorithm>

#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Rect;

constexpr float Control = 34, Bar = 16, Picture = 34, Tick = 23;

Rect Centred(Rect at, float height) {
  // In a row lower than the control, the control shrinks: 34 in a row of 28 becomes 28.
  height = std::min(height, at.height);
  return {at.x, at.Center().y - height / 2, at.width, height};
}

// A square as the column is aligned.
Rect Square(Rect at, float side, engine::Align align) {
  // In a column 60 wide, a square of 34 leaves 26: it moves by 0 at the left, 13 in the middle and
  // 26 for any other alignment.
  const float spare = at.width - side;
  const float left = align == engine::Align::MiddleLeft     ? 0
                     : align == engine::Align::MiddleCenter ? spare / 2
                                                            : spare;
  return {at.x + left, at.Center().y - side / 2, side, side};
}

}  // namespace

bool DrawCell(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at, ListCell& cell,
              engine::Align align, bool grey) {
  switch (cell.Is) {
    case ListCell::Kind::Text:
      DrawText(gui, at, cell.Text,
               {.Ink = grey ? ink::Disabled : cell.Ink,
                .At = align,
                .Bold = cell.Bold,
                .LeastSize = text_size::Count});
      return false;
    case ListCell::Kind::Picture: {
      const Rect place = Square(at, std::min(Picture, at.height), align);
      if (gui.Repainting())
        skin.Draw(gui, cell.Text, place,
                  {.Color = {1, 1, 1, grey ? 0.35f : 1}, .KeepAspect = true});
      return false;
    }
    case ListCell::Kind::Bar:
      DrawBar(gui, Centred(at, Bar), cell.Gauge, cell.Share, cell.Text);
      return false;
    case ListCell::Kind::Check: {
      // Holds until the end of this case, so a grey row's check is disabled for the press and the
      // drawing alike.
      const auto enabled = gui.Enabled(!grey);
      const bool on = cell.Share > 0;
      // The whole cell takes the press, not just the box of 23 units.
      const bool changed = gui.HitButton(id, at);
      if (changed) cell.Share = on ? 0.0f : 1.0f;
      // Drawn with the state from before the press; the new one shows from the next pass on.
      DrawTickBox(gui, Square(at, Tick, align), on, gui.IsHovered(id));
      return changed;
    }
    case ListCell::Kind::Field: {
      const auto enabled = gui.Enabled(!grey);
      return DrawTextField(gui, skin, id, Centred(at, Control), cell.Text);
    }
    case ListCell::Kind::Button:
      return DrawButton(gui, skin, id, Centred(at, Control), cell.Text,
                        {.TextSize = text_size::Note, .Enabled = !grey});
  }
  return false;
}

}  // namespace hud
