/*
 * Splits a rectangle evenly into a column of buttons and holds back the action of the pressed one
 * until the loop over them has ended.
 */
#include "hud/kit/button_column.h"

#include <algorithm>

#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"

namespace hud {

void DrawButtonColumn(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, Dye dye,
                      std::span<const ColumnButton> buttons, std::size_t places) {
  constexpr float Gap = 4;
  // With the gap added the last button ends at the bottom: 196 high with 4 places gives steps of
  // 50 and buttons of 46.
  const float step = (at.height + Gap) / static_cast<float>(std::max(buttons.size(), places));
  const ColumnButton* pressed = nullptr;
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    ButtonLook look{.TextSize = text_size::Note, .Enabled = buttons[i].On};
    if (i == 0) look.Main = dye;
    if (DrawButton(gui, skin, {"do", i},
                   {at.x, at.y + step * static_cast<float>(i), at.width, step - Gap},
                   skin.Word(buttons[i].Word), look))
      pressed = &buttons[i];
  }
  if (pressed) pressed->Act();
}

}  // namespace hud
