/*
 * Dresses the engine's text field in the game's look and helps forms with Return and the phone's
 * keyboard. `DrawTextField` paints the frame beneath and leaves typing to the engine. `SendsForm`
 * runs after the fields, so that they can take Return first, as one with several lines does.
 * `KeyboardLift` only calculates; the caller moves the form.
 */
#include "hud/kit/text_fields.h"

#include <algorithm>

#include "engine/gui/gui_keys.h"
#include "engine/input/keys.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::GuiEventKind;
using engine::Key;
using engine::Rect;

bool DrawTextField(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at,
                   std::string& text, const FieldOptions& options) {
  engine::GuiStyle style =
      StyleOf({.Size = options.TextSize,
               .At = options.Lines ? engine::Align::UpperLeft : engine::Align::MiddleLeft});
  // Several lines start at the top and need space there, 6.8 units at size 17; a single line is
  // centred.
  const float above = options.Lines ? options.TextSize * 0.4f : 0;
  style.Padding = {options.TextSize * 0.55f, above, options.TextSize * 0.55f, above};
  style.Radius = 4;
  style.LineWidth = 1;
  const bool focused = gui.HasFocus(id);
  if (options.Framed && gui.Repainting()) {
    gui.Box(at.Grown(-1), {.Fill = engine::Color::Rgb(0x070504),
                           .FillBelow = engine::Color::Rgb(0x120D0A),
                           .Gradient = true,
                           .Radius = 4});
    // Without the skin's frame a plain outline shows the focus instead.
    if (!skin.DrawFrame(gui,
                        focused ? "interface/ifcommon/com_blacksquare_focus_"
                                : "interface/ifcommon/com_blacksquare_",
                        at))
      gui.Box(at, {.Line = focused ? ink::Saffron : engine::Color::Rgb(0x5A4630),
                   .LineWidth = 1,
                   .Radius = 4});
  } else if (focused) {
    // An unframed field has no frame to light up, so its focused style is the normal one with a
    // saffron line.
    style.Focused = style.Normal;
    style.Focused->Line = ink::Saffron;
  }
  return gui.TextField(id, at, text,
                       {.GreatestLength = options.GreatestLength,
                        .Lines = options.Lines,
                        .Mask = options.Masked ? U'•' : U'\0',
                        .Placeholder = options.Placeholder,
                        .Style = &style});
}

bool SendsForm(engine::Gui& gui) {
  const engine::GuiEvent& event = gui.Event();
  // Key events that carry a character don't count here.
  if (event.Kind != GuiEventKind::KeyDown || event.Character != 0) return false;
  if (event.Key != Key::Return && event.Key != Key::KeypadEnter) return false;
  if (engine::GuiKeys::AreElsewhere()) return false;  // he sends what he writes there
  // Marks the press as used, so that one Return doesn't send two forms.
  gui.Use();
  return true;
}

float KeyboardLift(const engine::Gui& gui, Rect form, float keyboardHeight) {
  if (keyboardHeight <= 0) return 0;
  // Keeps the division below away from 0.
  const float factor = std::max(gui.Matrix().Factor(), 0.01f);
  const Rect screen = gui.ToScreen(form);
  const float free = gui.ScreenSize().y - keyboardHeight;
  // Its head stays on the screen even where the form is higher than what is left.
  const float wanted = screen.Bottom() - free;
  // With 600 pixels free and a form from 300 to 750, it rises by 150, or 75 units at factor 2. If
  // it began at 100, it would rise by only 100 pixels.
  return std::clamp(wanted, 0.0f, std::max(0.0f, screen.y)) / factor;
}

}  // namespace hud
