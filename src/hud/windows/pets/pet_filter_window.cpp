/*
 * Wraps the filter's switches in a window of its own, which won't stay open without a pet, and
 * passes each press on through `Switch`.
 */
#include "hud/windows/pets/pet_filter_window.h"

#include "hud/hud_kit.h"
#include "hud/kit/window_frame.h"

namespace hud {

void PetFilterWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Switch", [this](int kind) { Switch(kind, !IsOn(kind)); });
}

void PetFilterWindow::OnOpened() {
  if (HasPet()) return;
  Open = false;
  kit_.AddSystemLogLine(skin_.TextOr("TVM_PF_NO_PET", "No pick pet is summoned."), 0);
}

void PetFilterWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Tabs = true});
  const int kind = rows_.Draw(gui, skin_, form_, body.Tabs, body.Contents, Page,
                              [this](int one) { return IsOn(one); });
  // The rows tell which kind was pressed, not its new state, so that is the opposite of what
  // `IsOn` says.
  if (kind >= 0) Switch(kind, !IsOn(kind));
}

}  // namespace hud
