/*
 * Takes the client on from the start screens into the world, and gives tests short ways to the
 * HUD, the own character and the entities there. `Begin` and then `Enter` come first, because the
 * HUD and the registry are reached through pointers that need an open world.
 */
#pragma once

#include <string>

#include "app/session/session_owner.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "hud/game_hud.h"
#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "net/session/own_changed.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"

namespace tests {

// The whole client once more, with a character in the world.
class WorldRoad : public LoginRoad {
 protected:
  // From the screen that `Begin` leads to.
  void Enter(const char* user = "anna", const char* character = "Aldis",
             login::StartScreen from = login::StartScreen::Login) {
    ASSERT_TRUE(ReachScreen(from));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    // The session can be in the game before the world is open, and a start screen may still be
    // showing then, so both are waited for.
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }

  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
  net::OwnCharacterState& Own() { return app_->Session().ChangeOwn({}); }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }

  void Say(const std::string& line) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", line, {}});
  }
  // Half a second, in which whatever fades has faded.
  void Settle() {
    // Counted on the app's clock, which need not run like the real one.
    const double later = app_->Engine().Time().RealTime() + 0.5;
    ASSERT_TRUE(app_->Until([&] { return app_->Engine().Time().RealTime() > later; }));
  }
  void PressControl(engine::GuiId control) {
    // Something that still fades could cover the control, and then no point on it would be found.
    Settle();
    const auto point = app_->Engine().Interface().PointOn(Hud(), control);
    ASSERT_TRUE(point);
    TapAt(*point);
  }
};

}  // namespace tests
