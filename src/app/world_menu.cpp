#include "app/world_menu.h"

#include "app/world_entry.h"
#include "engine/gui/gui.h"
#include "hud/kit/buttons.h"

namespace app {

namespace {

// At a height of 720.
constexpr engine::Vec2 Size{120, 40};
constexpr float Margin = 14;

}  // namespace

void WorldMenu::OnGui(engine::Gui& gui) {
  if (!entry_.WorldOpen()) return;
  const float unit = gui.ScreenSize().y / 720;
  const auto scaled = gui.Scale(unit);
  const float right = gui.ScreenSize().x / unit - Margin;
  if (hud::DrawButton(gui, skin_, "logout", {right - Size.x, Margin, Size.x, Size.y}, "Logout") &&
      Logout)
    Logout();
}

}  // namespace app
