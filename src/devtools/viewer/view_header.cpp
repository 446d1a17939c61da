/*
 * Draws the character's line and a button that closes the login flow, over a world seen through
 * the free camera. It reads the session anew at each drawing and keeps no state of its own between
 * frames.
 */
#include "devtools/viewer/view_header.h"

#include <fmt/format.h>

#include "app/session/session_owner.h"
#include "app/world/world_owner.h"
#include "engine/gui/gui.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "login/login_flow.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "world/terrain/world_settings.h"

namespace devtools {

void ViewHeader::DrawCharacterViewHeader(engine::Gui& gui) {
  // At a height of 720.
  constexpr engine::Vec2 Size{160, 55};
  constexpr float Margin = 14, LabelWidth = 330;
  // Both conditions must hold, or neither text nor button appears.
  if (!services_.Worlds.Viewer() || !services_.Pose.FreeCamera) return;
  const float unit = gui.ScreenSize().y / 720;
  const auto scaled = gui.Scale(unit);
  // The width is divided by the unit because drawing is scaled: on 1920 by 1080 the unit is 1.5
  // and the button starts at 1106.
  const engine::Rect button{gui.ScreenSize().x / unit - Margin - Size.x, Margin, Size.x, Size.y};
  net::GameSession& session = services_.Session.Session();
  const net::OwnCharacterState& own = session.OwnCharacter();
  const bool online = session.IsOnline();
  if (online)
    hud::DrawText(gui, {button.x - Margin - LabelWidth, button.y, LabelWidth, button.height},
                  fmt::format("{}  Lv.{}   HP {}  MP {}", own.Name, own.Level, own.Hp, own.Mp),
                  {.Size = 19,
                   .At = engine::Align::MiddleRight,
                   .Effect = engine::GuiStyle::TextEffect::Shadow});
  // Only the label depends on being online; either way the flow is closed.
  if (hud::DrawButton(gui, skin_, "back", button, online ? "Logout" : "Back"))
    services_.Login.Close();
}

}  // namespace devtools
