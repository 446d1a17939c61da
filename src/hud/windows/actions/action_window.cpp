/*
 * Draws the entries as a grid and runs the tapped one by its Id; a negative index means no tap.
 */
#include "hud/windows/actions/action_window.h"

#include "hud/hud_kit.h"
#include "hud/kit/window_frame.h"

namespace hud {

void ActionWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const int tapped = grid_.Draw(gui, skin_, DivideWindow(size).Contents, entries_, &kit_.Drag);
  if (tapped >= 0) Run(entries_[static_cast<std::size_t>(tapped)].Id);
}

}  // namespace hud
