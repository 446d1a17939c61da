/*
 * Boils the input of one drawn frame down to a held state, a release that shows for one look, and
 * the time of the last touch.
 */
#include "automation/town/touch_watch.h"

#include <algorithm>
#include <utility>

#include "engine/input/input.h"

namespace automation {

// Behind another app no frame is drawn, and nobody touches the game.
void TouchWatch::Look(const engine::Input& input, std::int64_t frame, double now) {
  const bool drawn = std::exchange(frame_, frame) != frame;
  using enum engine::GuiEventKind;
  const bool touches =
      drawn && (!input.Touches().empty() || input.Pointer().Held.any() ||
                std::ranges::any_of(input.GuiEvents(), [](const engine::GuiEvent& event) {
                  return event.Kind == Press || event.Kind == Release || event.Kind == KeyDown;
                }));
  // Down, down, up gives false, false, true; the look after that is false again.
  letGo_ = std::exchange(down_, touches) && !touches;
  if (touches) last_ = now;
}

}  // namespace automation
