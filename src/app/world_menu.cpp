/*
 * Draws the top right corner of an open world view: a button to leave it and, once the entry
 * reports the world open, two lines about the character and the view.
 */
#include "app/world_menu.h"

#include <fmt/format.h>

#include "app/session_owner.h"
#include "app/world_entry.h"
#include "app/world_owner.h"
#include "engine/gui/gui.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace app {

namespace {

// At a height of 720.
constexpr engine::Vec2 Size{120, 40};
constexpr float Margin = 14, Gap = 12, LineWidth = 700;

}  // namespace

void WorldMenu::DrawCharacterViewHeader(engine::Gui& gui) {
  const render::WorldViewer* view = worlds_.Viewer();
  if (!view) return;
  // The layout counts in 1/720 of the screen height, and the width is divided by the same unit to
  // find the right edge: 2560 by 1440 gives unit 2 and left = 1280 - 14 - 120 = 1146.
  const float unit = gui.ScreenSize().y / 720;
  const auto scaled = gui.Scale(unit);
  const float left = gui.ScreenSize().x / unit - Margin - Size.x;
  const engine::Rect button{left, Margin, Size.x, Size.y};
  if (!entry_.WorldOpen()) {  // a mere view, which tells about itself
    if (hud::DrawButton(gui, skin_, "back", button, "Back")) worlds_.LeaveGameWorld();
    return;
  }
  const net::OwnCharacterState& own = session_.Session().OwnCharacter();
  const auto line = [&](float top, float height, std::string_view text) {
    hud::DrawText(gui, {left - Gap - LineWidth, top, LineWidth, height}, text,
                  {.Size = height * 0.8f,
                   .At = engine::Align::MiddleRight,
                   .Effect = engine::GuiStyle::TextEffect::Shadow});
  };
  line(Margin, 22, fmt::format("{}  Lv.{}   HP {}  MP {}", own.Name, own.Level, own.Hp, own.Mp));
  line(Margin + 22, 16, view->ViewerInfoLine());
  // The button comes first in the condition, so it is drawn even while no handler is set; calling
  // an empty std::function would throw.
  if (hud::DrawButton(gui, skin_, "logout", button, "Logout") && Logout) Logout();
}

}  // namespace app
