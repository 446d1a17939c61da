#include "devtools/viewer/view_header.h"

#include "app/world/world_owner.h"
#include "engine/gui/gui.h"
#include "hud/kit/buttons.h"

namespace devtools {

void ViewHeader::DrawCharacterViewHeader(engine::Gui& gui) {
  // At a height of 720.
  constexpr engine::Vec2 Size{120, 40};
  constexpr float Margin = 14;
  const render::WorldViewer* view = worlds_.Viewer();
  if (!view || view->Player) return;
  const float unit = gui.ScreenSize().y / 720;
  const auto scaled = gui.Scale(unit);
  const engine::Rect button{gui.ScreenSize().x / unit - Margin - Size.x, Margin, Size.x, Size.y};
  if (hud::DrawButton(gui, skin_, "back", button, "Back")) worlds_.LeaveGameWorld();
}

}  // namespace devtools
