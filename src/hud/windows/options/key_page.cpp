/*
 * Lets the player choose the key of each action. A tapped row is remembered as waiting, and the
 * next key press is bound to it in the bindings that the caller hands in. Draw hears the event
 * before it lays out the rows, so a new key shows in the same pass. Taps are looked for on every
 * event, but painting happens only on a repaint.
 */
#include "hud/windows/options/key_page.h"

#include "engine/input/keys.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Key;
using engine::Rect;

// Backspace takes the key away. Escape never comes here: it ends the waiting.
void KeyPage::Hear(engine::Gui& gui, KeyBindings& keys) {
  const engine::GuiEvent event = gui.Event();
  if (!waiting_ || event.Kind != engine::GuiEventKind::KeyDown || event.Key == Key::None) return;
  gui.Use();
  // Shift, Control and Alt alone leave the row waiting. For Ctrl+K, the Control press ends here,
  // and the K that follows is bound with Control set.
  if (event.Key >= Key::RightShift && event.Key <= Key::LeftAlt) return;
  const bool takesAway = event.Key == Key::Backspace;
  keys.Bind(*waiting_, takesAway ? KeyStroke{} : KeyStroke{event.Key, event.Control, event.Alt});
  StopWaiting();
}

void KeyPage::Draw(engine::Gui& gui, Rect at, KeyBindings& keys) {
  constexpr float RowHeight = 48, Gap = 16, BarRoom = 10, KeyWidth = 132, KeyHeight = 34;
  // Rounded up, so an odd action goes to the left column: 11 actions make 6 lines, 6 on the left
  // and 5 on the right.
  constexpr int Lines = (KeyBindings::Actions + 1) / 2;
  Hear(gui, keys);
  const float width = (at.width - Gap - BarRoom) / 2;
  const auto inside = gui.Scroll("keys", at, scrolled_, {at.width, RowHeight * Lines});
  for (int action = 0; action < KeyBindings::Actions; ++action) {
    const Rect row{action < Lines ? 0 : width + Gap, RowHeight * static_cast<float>(action % Lines),
                   width, RowHeight};
    const engine::GuiId id{"action", static_cast<std::uint64_t>(action)};
    if (gui.HitButton(id, row)) {
      waiting_ = action;
      gui.ClearFocus();  // the key is for this row, whatever line was begun
    }
    if (!gui.Repainting()) continue;
    // An empty waiting_ equals no action, so without a tapped row nothing is marked.
    const bool waits = waiting_ == action;
    if (waits) gui.Fill(row, ink::ChosenRow);
    gui.Fill({row.x, row.Bottom() - 1, row.width, 1}, engine::Color::Rgb(0x33271C));
    DrawText(gui, {row.x + 10, row.y, row.width - KeyWidth - 26, row.height},
             skin_.Text(KeyBindings::TextKeyOf(action)),
             {.Ink = waits ? ink::Saffron : ink::Linen});
    const Rect key{row.Right() - KeyWidth - 8, row.Center().y - KeyHeight / 2, KeyWidth, KeyHeight};
    gui.Box(key, {.Fill = engine::Color::Rgb(0x0C0907),
                  .Line = waits               ? ink::Saffron
                          : gui.IsHovered(id) ? ink::Linen
                                              : engine::Color::Rgb(0x5A4630),
                  .LineWidth = 1.2f,
                  .Radius = 4});
    const ShortText name = NameOf(keys.KeyOf(action));
    DrawText(gui, key.Grown(-4), waits ? skin_.Word("Press a key") : std::string_view(name),
             {.Size = text_size::Note,
              .Ink = waits ? ink::Saffron : ink::Linen,
              .At = engine::Align::MiddleCenter,
              .Bold = true,
              .LeastSize = text_size::Count});
  }
}

}  // namespace hud
