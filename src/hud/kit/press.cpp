/*
 * Tells a tap from a hold of half a second and lets go of a reported hold, so it doesn't repeat.
 */
#include "hud/kit/press.h"

namespace hud {

Press PressOn(engine::Gui& gui, engine::GuiId id, engine::Rect at, bool holds) {
  constexpr double LongEnough = 0.5;
  if (gui.HitButton(id, at)) return Press::Tap;
  const engine::Gui::Hold hold = gui.HoldOf(id);
  if (!holds || !hold.Pressed || hold.Since < LongEnough) return Press::None;
  gui.LetGo(id);
  return Press::Hold;
}

}  // namespace hud
