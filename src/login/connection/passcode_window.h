#pragma once

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"
#include "login/connection/passcode_form.h"

namespace login {

// The PIN window with its number pad, in the middle of the screen and over everything else. Shows
// the form while it is open. Main thread only.
class PasscodeWindow {
 public:
  PasscodeWindow(const hud::SkinPainter& skin, PasscodeForm& form) : skin_(skin), form_(form) {}

  void Draw(engine::Gui& gui);  // in screen pixels

 private:
  void DrawFields(engine::Gui& gui);
  void DrawPad(engine::Gui& gui);
  void DrawAnswer(engine::Gui& gui);
  void HearKeys(engine::Gui& gui);

  const hud::SkinPainter& skin_;
  PasscodeForm& form_;
};

}  // namespace login
