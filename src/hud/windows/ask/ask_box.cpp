/*
 * Puts a question with two buttons and hands the choice to the callback that came with it. Asking
 * stores both and opens the window; drawing then watches the buttons and the return key, and
 * whichever is used leads into the same answering step, which lets go of the callback.
 */
#include "hud/windows/ask/ask_box.h"

#include <algorithm>
#include <utility>

#include "engine/gui/gui_keys.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

void AskBox::Ask(std::string question, std::function<void(bool yes)> answered) {
  question_ = std::move(question);
  answered_ = std::move(answered);
  // Below 0 means not yet painted, so return has to wait anew even if this question replaces an
  // open one.
  hearsFrom_ = -1;
  Open = true;
}

// It is closed before the answer acts, which may ask again.
void AskBox::Answer(bool yes) {
  Open = false;
  // Emptying the member first keeps a callback that the answer sets by asking again.
  if (const auto answered = std::exchange(answered_, {})) answered(yes);
}

// It is for the box that he sees, and never the end of what he types.
bool AskBox::HearsReturn(engine::Gui& gui, engine::Rect main) {
  using engine::GuiKeys;
  if (hearsFrom_ < 0 && gui.Repainting()) hearsFrom_ = gui.RealTime() + GuiKeys::Moment;
  const bool awaited = hearsFrom_ >= 0 && gui.RealTime() >= hearsFrom_;
  return awaited && GuiKeys::Rest() >= GuiKeys::Moment &&
         gui.IsTopAt("yes", gui.ToScreen(main).Center()) && SendsForm(gui);
}

void AskBox::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Margin = 24, ButtonWidth = 140, ButtonHeight = 44, Gap = 16, Clock = 20;
  const float buttons = size.y - Margin - ButtonHeight;
  const float words = buttons - TitleHeight - (Until > 0 ? Clock : 0);
  DrawText(gui, {Margin, TitleHeight, size.x - 2 * Margin, words}, question_,
           {.At = engine::Align::MiddleCenter, .Wrap = true});
  // The time is only shown: at 0 the box neither closes nor answers here.
  if (Until > 0)
    DrawText(gui, {Margin, buttons - Clock - 4, size.x - 2 * Margin, Clock},
             CountdownText(std::max(0.0, Until - gui.RealTime())),
             {.Size = text_size::Note, .Ink = ink::Hint, .At = engine::Align::MiddleCenter});
  const float left = (size.x - 2 * ButtonWidth - Gap) / 2;
  const engine::Rect main{left, buttons, ButtonWidth, ButtonHeight};
  // Kept apart from the || below, where the button comes first and so is drawn even when return
  // was pressed.
  const bool sends = HearsReturn(gui, main);
  const bool yes = DrawButton(gui, skin_, "yes", main, skin_.TextOr("UIIT_CTL_YES", "Yes"),
                              {.Main = Dye::Indigo}) ||
                   sends;
  const bool no =
      DrawButton(gui, skin_, "no", {left + ButtonWidth + Gap, buttons, ButtonWidth, ButtonHeight},
                 skin_.TextOr("UIIT_CTL_NO", "No"));
  if (yes || no) Answer(yes);
}

}  // namespace hud
