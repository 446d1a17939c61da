/*
 * Lists new quests with their givers, each with a button that shows the giver on the map and one
 * that goes there. The rows scroll, and what was pressed is noted while drawing and carried out
 * afterwards.
 */
#include "hud/windows/quest/quest_info_panel.h"

#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

void QuestInfoPanel::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Margin = 12, Top = 42, RowHeight = 60, Button = 64, Gap = 6, High = 40, Bar = 10;
  const Rect body{Margin, Top, size.x - 2 * Margin, size.y - Top - Margin};
  if (rows_.empty())
    return DrawText(gui, body, skin_.Word("There are no new quests."),
                    {.Ink = ink::Second, .At = engine::Align::MiddleCenter, .Wrap = true});
  // 0 means that nothing was pressed.
  std::uint32_t shown = 0, walked = 0;
  {
    const float all = RowHeight * static_cast<float>(rows_.size());
    const auto inside = gui.Scroll("news", body, scrolled_, {body.width, all});
    for (std::size_t i = 0; i < rows_.size(); ++i) {
      const Row& row = rows_[i];
      // Counted from the top of the scrolled content, not of the window: row 3 starts at 180. The
      // 10 units on the right are kept free of words and buttons.
      const Rect at{0, RowHeight * static_cast<float>(i), body.width - Bar, RowHeight};
      const float words = at.width - 2 * (Button + Gap) - 10, top = at.Center().y - High / 2;
      gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, ink::Line);
      DrawText(gui, {at.x + 4, at.y + 8, words, 23}, row.Name,
               {.Ink = ink::Saffron, .LeastSize = text_size::Count});
      DrawText(gui, {at.x + 4, at.y + 31, words, 20}, row.Giver,
               {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count});
      const float left = at.Right() - 2 * Button - Gap - 4;
      if (DrawButton(gui, skin_, {"map", i}, {left, top, Button, High}, skin_.Word("Map")))
        shown = row.Quest;
      // Greyed while nobody has taken over `GoToGiver`, so `walked` stays 0 and the empty function
      // isn't called.
      if (DrawButton(gui, skin_, {"go", i}, {left + Button + Gap, top, Button, High},
                     skin_.Word("Go"), {.Enabled = static_cast<bool>(GoToGiver)}))
        walked = row.Quest;
    }
  }
  // Waits until the loop and the scrolled area are done, as a callback that changed `rows_` would
  // pull the row from under the drawing.
  if (shown != 0) ShowGiver(shown);
  if (walked != 0) GoToGiver(walked);
}

}  // namespace hud
