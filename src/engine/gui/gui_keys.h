#pragma once

#include "engine/gui/gui_id.h"

namespace engine {

// Whom the keys are for, asked by whatever hears them without a text field: a question, a pad of
// digits, a form that Return sends. Of the call of `OnGui` that runs.
struct GuiKeys {
  // For a control that the player has opened himself. Whoever writes elsewhere goes on with that,
  // unless he has pressed something since: then he has left his line.
  static void Take(GuiId id);
  // Another component, or another one of the outermost `Gui::Names`, has the focus: Return, and
  // whatever else a text field leaves alone, is no answer to anything here.
  static bool AreElsewhere();
  // Between this key and the one before it, in real seconds: whoever types means no question.
  static double Rest();
  static constexpr double Moment = 0.5;  // after which a key is an answer again
};

}  // namespace engine
