#include "hud/windows/ask/battery_ask_box.h"

#include <utility>

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

void BatteryAskBox::Ask(std::string question, std::function<void(bool yes)> answered) {
  question_ = std::move(question);
  answered_ = std::move(answered);
  Open = true;
}

void BatteryAskBox::Sample(std::string_view) {
  Ask(std::string(skin_.Text("UIIT_STT_TORNVALE_BG_BATTERY")), [](bool) {});
}

void BatteryAskBox::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Margin = 24, ButtonWidth = 140, ButtonHeight = 44, Gap = 16;
  const float buttons = size.y - Margin - ButtonHeight;
  DrawText(gui, {Margin, TitleHeight, size.x - 2 * Margin, buttons - TitleHeight}, question_,
           {.At = engine::Align::MiddleCenter, .Wrap = true});
  const float left = (size.x - 2 * ButtonWidth - Gap) / 2;
  const bool yes = DrawButton(gui, skin_, "yes", {left, buttons, ButtonWidth, ButtonHeight},
                              skin_.TextOr("UIIT_CTL_YES", "Yes"), {.Main = Dye::Indigo});
  const bool no =
      DrawButton(gui, skin_, "no", {left + ButtonWidth + Gap, buttons, ButtonWidth, ButtonHeight},
                 skin_.TextOr("UIIT_CTL_NO", "No"));
  if (!yes && !no) return;
  Open = false;
  if (const auto answered = std::exchange(answered_, {})) answered(yes);
}

}  // namespace hud
